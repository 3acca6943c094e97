// Makes the Serbian catalog in Latin letters from the Cyrillic one, letter by letter.

const PAIRS =
  'аa бb вv гg дd ђđ еe жž зz иi јj кk лl љlj мm нn њnj оo пp рr сs тt ћć уu фf хh цc чč џdž шš'.split(' ');
const LATIN = new Map(PAIRS.map(pair => [pair[0], pair.slice(1)]));

export function toSerbianLatin(text: string): string {
  return text.replace(/\p{Script=Cyrillic}/gu, (letter, at: number) => {
    const latin = LATIN.get(letter.toLowerCase()) ?? letter;
    if (letter === letter.toLowerCase()) return latin;
    const inCapitals = /\p{Lu}/u.test((text[at - 1] ?? '') + (text[at + 1] ?? ''));
    return inCapitals ? latin.toUpperCase() : latin[0].toUpperCase() + latin.slice(1);
  });
}

/**
 * Turns the whole file of the Cyrillic catalog into Latin letters. Its keys and English texts have no Cyrillic ones.
 */
export function latinCatalog(cyrillic: string | undefined): string | undefined {
  return cyrillic && toSerbianLatin(cyrillic);
}
