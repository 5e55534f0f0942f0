#!/bin/sh
# Lands this clone's commits on origin's main. Clones on one machine take turns: two pushes at once break a checkout.
cd "$(dirname "$0")/.." || exit 1
[ -z "$(git status --porcelain --untracked-files=no)" ] || { echo "land: commit or stash your changes first" >&2; exit 1; }
exec 9>/tmp/starveil-land.lock
flock 9
git pull --quiet --rebase origin main || { echo "land: resolve the conflict, 'git rebase --continue', build, and land again" >&2; exit 1; }
git push --quiet origin HEAD:main && git log -1 --format='landed %h %s'
