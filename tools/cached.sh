#!/bin/sh
# Runs the compiler through ccache, in a way that all checkouts share what one of them compiled.
export CCACHE_BASEDIR="$1" CCACHE_PCH_EXTSUM=1
export CCACHE_SLOPPINESS=pch_defines,time_macros
shift
case " $* " in
  *" -g "*) ;;  # a debugger looks for the sources in the checkout that compiled them
  *) export CCACHE_NOHASHDIR=1 ;;
esac

case "$*" in
  *c++-header*) ;;
  *)
    # ccache makes paths relative, but not those behind -Xclang.
    for argument; do
      shift
      case $argument in "$PWD"/*cmake_pch.hxx*) argument=${argument#"$PWD"/} ;; esac
      set -- "$@" "$argument"
    done
    exec ccache "$@"
    ;;
esac

# A precompiled header is made here. Its bytes differ from checkout to checkout; ccache goes by the sum beside it
# instead: that of all headers in it. Should one of them change meanwhile, it is made again.
for argument; do
  case $last in
    -MF) needs=$argument ;;
    -o) made=$argument ;;
  esac
  last=$argument
done
while :; do
  touch "$made.begun"
  "$@" || exit
  headers=$(tr -s ' \\\n' '\n' <"$needs" | grep -v ':$\|^$\|cmake_pch')
  [ -n "$(find $headers -newer "$made.begun")" ] || break
done
rm "$made.begun"
cat $headers | md5sum >"$made.sum"
