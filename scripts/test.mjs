// Every check, from a fresh machine to the running game: types, lint, unit tests, build, then all games played in Node
// beside the browser, which mostly waits.

import { installChromium, installPackages, run, runTogether } from './setup.mjs';

installPackages();
installChromium();
run('npm', 'run', 'types');
run('npm', 'run', 'lint');
run('npm', 'run', 'unit');
run('npm', 'run', 'build', '--', '--logLevel', 'warn');
await runTogether('games', 'browser');
