// `npm start`: installs missing packages, builds the game and serves it.

import { installPackages, run } from './setup.mjs';

installPackages();
run('npx', 'vite', 'build', '--logLevel', 'warn');
console.log('\nQuillmere is ready. Open this address in a browser; Ctrl+C ends it.');
run('npx', 'vite', 'preview', '--host', 'localhost');
