// Installs what a new machine lacks: the packages and, for the browser tests, Chromium. Plain JavaScript without
// dependencies, since it runs before anything is installed.

import { spawn, spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { constants, setPriority } from 'node:os';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));
const CHROMIUM_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const MAC_CHROME = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';
/** How many of its last lines a failed script shows once more. */
const LAST_LINES = 100;

/** Runs a command in the project's folder and shows its output. Ends this process if the command fails. */
export function run(command, ...args) {
  const windows = process.platform === 'win32';
  const { status } = spawnSync(command, args, { cwd: root, stdio: 'inherit', shell: windows });
  if (status !== 0) process.exit(status ?? 1);
}

/**
 * Runs npm scripts side by side. All but the first have a lower priority, so that they only use what it leaves idle.
 * Ends this process if one of them fails. What that one printed last stands at the end, where the others don't bury it.
 */
export async function runTogether(...scripts) {
  const running = scripts.map((script, index) => {
    // The script inherits the priority of this process, which itself only waits.
    if (index > 0) setPriority(constants.priority.PRIORITY_BELOW_NORMAL);
    const child = spawn(`npm run --silent ${script}`, {
      cwd: root,
      stdio: ['ignore', 'pipe', 'pipe'],
      shell: true,
    });
    const printed = [];
    for (const stream of ['stdout', 'stderr']) {
      child[stream].pipe(process[stream], { end: false });
      child[stream].on('data', part => printed.push(part));
    }
    return new Promise(done => child.on('close', status => done({ script, status, printed })));
  });
  const failed = (await Promise.all(running)).filter(({ status }) => status !== 0);
  if (failed.length === 0) return;
  for (const { script, printed } of failed) {
    const lines = Buffer.concat(printed).toString().trimEnd().split('\n');
    console.error([`\nFailed: ${script}`, ...lines.slice(-LAST_LINES)].join('\n'));
  }
  process.exit(1);
}

/** Ends this process if its Node is too old for the tools of the build, whose own errors wouldn't say so. */
function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  const fits = major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19);
  if (fits) return;
  console.error(
    `Quillmere needs Node 22.12 or newer, or 20.19. This is ${process.version}. See https://nodejs.org`,
  );
  process.exit(1);
}

export function installPackages() {
  checkNode();
  const installed = join(root, 'node_modules/.package-lock.json');
  const fresh =
    existsSync(installed) && statSync(installed).mtimeMs >= statSync(join(root, 'package-lock.json')).mtimeMs;
  if (fresh) return;
  console.log('Installing packages…');
  run('npm', 'ci', '--no-audit', '--no-fund');
}

/** The path of Chromium or Chrome on this machine. The environment variable CHROMIUM can name another one. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  const paths = CHROMIUM_NAMES.flatMap(name => folders.map(folder => join(folder, name)));
  return [...paths, MAC_CHROME].find(path => existsSync(path));
}

export function installChromium() {
  if (findChromium()) return;
  const mayInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (!mayInstall) {
    console.error(
      'The browser tests need Chromium. Install it ("sudo apt-get install chromium") or set CHROMIUM to its path.',
    );
    process.exit(1);
  }
  console.log('Installing Chromium…');
  // A new machine may still be looking for its first updates, or installing them. Only the second command can wait by
  // itself.
  run('sh', '-c', 'for try in $(seq 24); do apt-get update -q && break; sleep 5; done');
  run('apt-get', 'install', '-q', '-y', '-o', 'DPkg::Lock::Timeout=600', 'chromium');
}
