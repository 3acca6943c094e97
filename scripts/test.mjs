// Every check, from a fresh machine to the running game: types, lint, unit tests, all games played in Node, build,
// browser tests.

import { installChromium, installPackages, run } from './setup.mjs';

installPackages();
installChromium();
run('npm', 'run', 'types');
run('npm', 'run', 'lint');
run('npm', 'run', 'unit');
run('npm', 'run', 'games');
run('npm', 'run', 'build', '--', '--logLevel', 'warn');
run('npm', 'run', 'browser');
