#!/bin/sh
# Runs the compiler through ccache, in a way that all checkouts share what one of them compiled.
export CCACHE_BASEDIR="$1" CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
export CCACHE_SLOPPINESS=pch_defines,time_macros
shift
ccache "$@" || exit

# The bytes of a precompiled header differ from checkout to checkout. ccache goes by the sum beside it instead: that of
# all headers in it.
case "$*" in
  *c++-header*)
    while [ $# -gt 0 ]; do
      case $1 in
        -MF) needs=$2 ;;
        -o) made=$2 ;;
      esac
      shift
    done
    tr -s ' \\\n' '\n' <"$needs" | grep -v ':$\|^$\|cmake_pch' | xargs cat | md5sum >"$made.sum"
    ;;
esac
