// Safari 15.4 is the oldest browser that plays: many a family's first tablet gets no newer one. The build writes its
// scripts for it, and refuses those that it would not read: there the page stays empty, without a word.

import type { Plugin } from 'vite';

/** What came later and cannot be written in older words: how it stands in built scripts. */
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

export function tooNew(script: string): string[] {
  return TOO_NEW.flatMap(pattern => script.match(pattern) ?? []);
}
