// A small English catalog and its German translation, for tests of the rules and tools. So these tests don't mind when a
// real text still waits for its translations.

const LEGAL = {
  name: 'Quillmere',
  analyticsDescription: 'Nothing is counted.',
  privacy: 'Completely free. No ads.',
  privacyText: 'Games work offline.',
};

export const english = {
  'core.gameHelp.1a0b97fc61d5': 'Tap!',
  'i18n.cd8719926d87': { ...LEGAL, nextIsland: 'Next island' },
  'islands.packs.growing.content.675036bd3758': 'Undo',
  'islands.packs.growing.content.16003e9917b4': 'Take it off the cart',
  'islands.packs.growing.content.0d93b90d8825': 'Turn this way',
  'islands.packs.growing.content.84b087098684': 'Press the brake',
  'islands.packs.growing.index.a87df71954d2': 'Orchard Village',
  'main.2acdf5b93a8a': 'Show games',
  'main.541d5e787725': 'How do I play?',
  'main.34c1ff75a76d': 'Next island',
  'main.f5e92f7f38aa': ['one', 'two', 'three'],
  'pearls.savedDesign': 'Saved design {number}',
};

export const german: typeof english = {
  'core.gameHelp.1a0b97fc61d5': 'Tippe!',
  'i18n.cd8719926d87': { ...LEGAL, nextIsland: 'Nächste Insel' },
  'islands.packs.growing.content.675036bd3758': 'Zurücknehmen',
  'islands.packs.growing.content.16003e9917b4': 'Nimm es wieder vom Wagen',
  'islands.packs.growing.content.0d93b90d8825': 'Lenk hierhin',
  'islands.packs.growing.content.84b087098684': 'Drück auf die Bremse',
  'islands.packs.growing.index.a87df71954d2': 'Obstgartendorf',
  'main.2acdf5b93a8a': 'Spiele anzeigen',
  'main.541d5e787725': 'Wie geht das Spiel?',
  'main.34c1ff75a76d': 'Nächste Insel',
  'main.f5e92f7f38aa': ['eins', 'zwei', 'drei'],
  'pearls.savedDesign': 'Gespeicherte Kette {number}',
};
