// Lets long compound words in names break, with a hyphen, where their parts meet. Many browsers don't know the
// syllables of every language. Use it for visible text only: voices and labels need the plain name.

import { settings } from '../core/settings';

const SOFT_HYPHEN = '\u00AD';
/** Words with fewer letters fit on every phone. */
const LONG = 11;

/** By language, the first parts of the long words in the names of games and islands. */
export const FIRST_PARTS: Readonly<Record<string, string>> = {
  da: 'Billed Candyfloss Havne Markeds Papir Perle Regnbue Skattekiste Skild Spilledåse Tandhjuls Træ Undervands',
  de: 'Drachen Druck Dschungel Edelstein Glüh Keks Kraken Leuchtturm Obstgarten Orchideen Perlen Regenbogen Spieluhren Spielzeug Unterwasser Wolken Zuckerwatte',
  el: 'Βαρκο Γεφυρο Δεντρο Ζωγραφό Καραμελό Μελισσό Μηλο Μπισκοτο Νεραϊδό Παιχνιδού Πουπουλο Πυγο Συννεφο Φεγγαρό Χαρταετο Χελωνό',
  fi: 'Karkki Karuselli Lohikäärme Mosaiikki Mustekala Omena Papukaija Pilvi Sateenkaari Sillan Soittorasia',
  hr: 'Brodo',
  hu: 'Buborék Drágakő Dzsungel Papír Szivárvány Tojás Világító',
  it: 'Rampi',
  nb: 'Blekksprut Godteri Papirdrage Perle Regnbue Skattekiste Spilledåse Sukker Tannhjul Undervanns',
  nl: 'Apen Boomgaard Boompjes Bootjes Bruggen Draaimolen Draken Juwelen Koekjes Papegaaien Regenboog Schatkisten Schilders Speeldoosjes Stempel Suiker Vonkjes Vracht Vuurtoren Vuurvliegjes Wolken',
  'sr-Cyrl': 'Бродо',
  'sr-Latn': 'Brodo',
  sv: 'Bläckfisk Dinosaurie Drakäggs Eldfluge Godis Karamell Kugghjuls Mosaik Mån Orkidé Pappersdrak Regnbågs Sköld Sockervadds Socker Speldos Undervattens',
  tr: 'Kaplum',
};

export function breakable(name: string, language: string = settings.language): string {
  const parts = FIRST_PARTS[language];
  if (!parts) return name;
  const firstPart = new RegExp(`^(${parts.replaceAll(' ', '|')})(?=\\p{L})`, 'iu');
  const words = name.split(' ');
  return words
    .map(word => (word.length < LONG ? word : word.replace(firstPart, `$1${SOFT_HYPHEN}`)))
    .join(' ');
}
