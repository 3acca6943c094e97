// Every check, from a fresh machine to the running game: types, lint, unit tests, build, then the browser, which mostly
// waits, and beside it all games in Node.

import { installChromium, installPackages, run, runTogether } from './setup.mjs';

installPackages();
installChromium();
run('npm', 'run', 'types');
run('npm', 'run', 'lint');
run('npm', 'run', 'unit');
run('npm', 'run', 'build', '--', '--logLevel', 'warn');
await runTogether('browser', 'games');
