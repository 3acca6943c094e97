// Makes the build fit for Safari 15.4, the oldest browser that must run the game, since many old tablets get no newer
// one. The build translates new syntax, and refuses scripts with features that this browser lacks: there the page would
// stay empty.

import type { Plugin } from 'vite';

/** How newer features that the build can't translate look in built scripts. */
const TOO_NEW = [
  /\bstatic\s*\{/g,
  /\(\?<[=!]/g,
  /\(\?[ims]*-?[ims]+:/g,
  /RegExp\([^()]*,[`'"]\w*v\w*[`'"]\)/g,
  /\.(?:values|keys|entries)\(\)\.(?:map|filter|flatMap|reduce|toArray|forEach|some|every|find|take|drop)\(/g,
  /\.(?:toSorted|toReversed|toSpliced|groupBy|withResolvers|fromAsync|isWellFormed|toWellFormed)\(/g,
  /\.(?:isSubsetOf|isSupersetOf|isDisjointFrom|symmetricDifference)\(/g,
  /\bAbortSignal\.(?:any|timeout)\(|\bURL\.(?:canParse|parse)\(/g,
  /\.(?:checkVisibility|roundRect|createConicGradient|getCoalescedEvents|startViewTransition)\(/g,
  /\.(?:showPopover|togglePopover|hidePopover|moveBefore|transferControlToOffscreen)\(/g,
  /\brequestIdleCallback\(|\bscheduler\.\w+\(/g,
];

export function oldestBrowser(): Plugin {
  return {
    name: 'oldest-browser',
    apply: 'build',
    config: () => ({ build: { target: 'safari15' } }),
    generateBundle(_, bundle) {
      const faults = Object.values(bundle).flatMap(file =>
        file.type === 'chunk' ? tooNew(file.code).map(words => `${file.fileName}: ${words}`) : [],
      );
      if (faults.length > 0) this.error(`Safari 15.4 does not know this.\n${faults.join('\n')}`);
    },
  };
}

function tooNew(script: string): string[] {
  return TOO_NEW.flatMap(pattern => script.match(pattern) ?? []);
}
