// `npm test`: installs what is missing, then runs all checks: types, lint, unit tests and a build, then the browser
// tests and, beside them, all games in Node.

import { installChromium, installPackages, run, runTogether } from './setup.mjs';

installPackages();
installChromium();
run('npm', 'run', 'types');
run('npm', 'run', 'lint');
run('npm', 'run', 'unit');
run('npm', 'run', 'build', '--', '--logLevel', 'warn');
await runTogether('browser', 'games');
