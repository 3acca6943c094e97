// The rules for writing each language that a program can check. Rules about single texts name these in English. Serbian
// in Latin letters has none: it is made from the Cyrillic catalog. A new language also needs its code in `LOCALES`.

export interface Language {
  /** The allowed letters, as the inside of a regular expression's [ ]. */
  letters: string;
  marks: string;
  /**
   * Words to avoid, such as a formal "you", those of another region, or those that a voice reads as another word unless
   * they have a vowel sign, as a regular expression.
   */
  banned?: string;
  /** Texts in which a banned word is right. */
  mayBreakBan?: string[];
  /** Which words of a name begin with a capital. Missing in languages where that depends on the word. */
  names?: 'first word' | 'every word';
  /** Names in which other words may have a capital, too. */
  properNames?: string[];
  /** Texts that end with an exclamation mark, though the English ones don't. */
  exclaims?: string[];
  /** Texts that are abbreviations in this language, and so end with a full stop. */
  abbreviates?: string[];
  /** Texts that may be the same as in English. */
  sameAsEnglish?: string[];
  /** Texts that may differ from place to place, to agree with the word that they refer to. */
  agrees?: string[];
  /** Whether "3D" is written with letters instead of the digit. */
  spellsThree?: boolean;
  translatesLegalTexts?: boolean;
}

export const LANGUAGES: Record<string, Language> = {
  ar: {
    spellsThree: true,
    letters: 'ء-غف-ي\u064B-\u0651',
    marks: '.!:()…،؟',
    banned: 'و?(?:أدر|أعد|أضف|أزل|أغلق|أرسل|استمع|استمر|ضخّ|دقّ|لفّ|رشّ)|(?:ال)?صدفة|القمع|عقدًا|السكر',
  },
  bg: { letters: 'А-ЪЬЮЯа-ъьюяѝ', marks: '.,!?:()…-', names: 'first word', banned: 'вие|вас|ваш\\p{L}*' },
  bn: { letters: '\u0981-ৎ\u200C', marks: '।,!?:()…-', banned: 'আপনি|আপনার|আপনাকে|তুই|তোর' },
  cs: {
    translatesLegalTexts: true,
    letters: 'A-Za-zÁáČčĎďÉéĚěÍíŇňÓóŘřŠšŤťÚúŮůÝýŽž',
    marks: '.,!?:;()…',
    names: 'first word',
    banned: 'vy|vás|vám|váš|vaše?|prosím',
  },
  da: {
    letters: 'A-Za-zÆæØøÅåÉé',
    marks: '.,!?:()…-',
    names: 'first word',
    sameAsEnglish: ['Start', 'Land', 'Pump', 'Mast'],
    banned: 'jer|jeres|Dem|Deres',
  },
  de: {
    letters: 'A-Za-zÄäÖöÜüßé',
    marks: ".,!?:()…-'",
    exclaims: ['Let’s play'],
    banned: 'Ihnen|Ihre?[mnrs]?|euch|eure?[mnrs]?|bitte',
  },
  el: {
    spellsThree: true,
    letters: 'ΆΈ-ώ',
    marks: ".,!;:()…-'",
    names: 'first word',
    banned: 'εσείς|εσάς|σας|παρακαλώ',
  },
  es: {
    letters: 'A-Za-zÁáÉéÍíÓóÚúÜüÑñ',
    marks: '.,!?¡¿:;()…',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Coral'],
    banned: 'ustedes|usted|vosotr[oa]s|vuestr\\p{L}+|os',
  },
  fi: { letters: 'A-Za-zÄäÖö', marks: ".,!?:()…-'", names: 'first word', banned: 'te|teidän|teitä|Te' },
  fr: {
    mayBreakBan: ['Ready, aim… watch out for the seagulls!'],
    letters: 'A-Za-zÀàÂâÇçÉéÈèÊêËëÎîÏïÔôÙùÛûŒœ',
    marks: '.,!?:()…-’',
    names: 'first word',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Volume', 'six'],
    banned: 'vous|votre|vos',
  },
  he: { spellsThree: true, letters: 'א-ת־׳', marks: '.,!?:()…', banned: 'אתה|שלך|לך|אותך' },
  hi: {
    letters: '\u0901\u0902अ-ह\u093C\u093E-\u094D',
    marks: '।,!?:()…-',
    exclaims: ['Off we go'],
    banned: 'तुम|तू|तेरा|तेरी|तेरे|तुम्हारा|तुम्हारी|तुम्हारे|कीजिए|दीजिए',
  },
  hr: {
    letters: 'A-PR-VZa-pr-vzČčĆćĐđŠšŽž',
    marks: '.,!?:()…-',
    names: 'first word',
    banned: 'vi|vas|vam|vaš\\p{L}*',
  },
  hu: {
    letters: 'A-Za-zÁáÉéÍíÓóÖöŐőÚúÜüŰű',
    marks: '.,!?:()…-',
    names: 'first word',
    banned: 'Ön|Önök|ti|titeket|kérjük',
  },
  id: {
    letters: 'A-Za-z',
    marks: '.,!?:()…-',
    sameAsEnglish: ['Volume'],
    banned: 'Anda|anda|silakan|Silakan|mohon|tolong',
  },
  it: {
    letters: 'A-Za-zÀàÈèÉéÌìÒòÙù',
    marks: '.,!?:()…-’',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Volume'],
    banned: 'Lei|voi|vostr[oaei]',
  },
  ja: {
    mayBreakBan: [
      'This device could not open the 3D island. You can still play every game below.',
      'That game needs another try.',
      'Could not save the language. Try again.',
    ],
    letters: '々ぁ-ゖァ-ヺー一-鿿1-9',
    marks: '。、！？：（）…・',
    exclaims: ['Let’s play', 'Off we go'],
    banned: 'です|ます|ません|ください|「|」',
  },
  ko: { letters: '가-힣', marks: '.,!?:()…', banned: '니다|당신|너는|네가' },
  nb: {
    letters: 'A-Za-zÆæØøÅåÉé',
    marks: '.,!?:()…-',
    names: 'first word',
    sameAsEnglish: ['Start', 'Land', 'Pump', 'Fly', 'Mast'],
    banned: 'dere|Dem|Deres',
  },
  nl: {
    letters: 'A-Za-zÉéËëÏïÓóÜü',
    marks: '.,!?:()…-',
    names: 'first word',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Volume', 'Plank', 'Mast'],
    banned: 'u|uw|jullie',
  },
  pl: {
    properNames: ['Varadi Rerivo'],
    abbreviates: ['On', 'Off'],
    letters: 'A-Za-zĄąĆćĘęŁłŃńÓóŚśŹźŻż',
    marks: '.,!?:()…-',
    names: 'first word',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Start'],
    banned: 'Pan|Pani|Państwo|proszę|wy|was|wam',
  },
  'pt-BR': {
    letters: 'A-Za-zÀàÁáÂâÃãÇçÉéÊêÍíÓóÔôÕõÚú',
    marks: '.,!?:()…-',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Volume', 'Coral'],
    banned: 'tu|teus?|tuas?|contigo',
  },
  'pt-PT': {
    letters: 'A-Za-zÀàÁáÂâÃãÇçÉéÊêÍíÓóÔôÕõÚú',
    marks: '.,!?:()…-',
    exclaims: ['Let’s play', 'Off we go'],
    sameAsEnglish: ['Volume', 'Coral'],
    banned: 'você|vocês',
  },
  ro: {
    agrees: ['Make another'],
    letters: 'A-Za-zĂăÂâÎîȘșȚț',
    marks: '.,!?:()…-',
    sameAsEnglish: ['Coral'],
    banned: 'dumneavoastră|voi|vă',
  },
  ru: {
    agrees: ['Make another'],
    letters: 'А-яЁё',
    marks: '.,!?:()…-—',
    names: 'first word',
    exclaims: ['Let’s play', 'Off we go'],
    banned: 'вы|вас|вам|ваш\\p{L}*',
  },
  sk: {
    letters: 'A-Za-zÁáÄäČčĎďÉéÍíĹĺĽľŇňÓóÔôŔŕŠšŤťÚúÝýŽž',
    marks: '.,!?:()…',
    names: 'first word',
    exclaims: ['Let’s play', 'Off we go'],
    banned: 'vy|vás|vám|váš|vaše?|prosím',
  },
  'sr-Cyrl': {
    letters: 'А-ИК-Ша-ик-шЂЈЉЊЋЏђјљњћџ',
    marks: '.,!?:()…-',
    names: 'first word',
    banned: 'ви|вас|вам|ваш\\p{L}*',
  },
  sv: {
    letters: 'A-Za-zÅåÄäÖöé',
    marks: '.,!?:()…-',
    names: 'first word',
    sameAsEnglish: ['Mast'],
    banned: 'ni|er|ert|era',
  },
  th: { spellsThree: true, letters: 'ก-ฮะ-\u0E39เ-ไๆ-\u0E4C', marks: '!?:()…', banned: 'ครับ|ค่ะ|(?<!ขอบ)คุณ' },
  tr: {
    letters: 'A-PR-VYZa-pr-vyzÇçĞğİıÖöŞşÜüâ',
    marks: ".,!?:()…'",
    names: 'every word',
    banned: 'siz|sizin|size|sizi',
  },
  uk: {
    letters: 'А-ЩЬЮЯа-щьюяҐґЄєІіЇї',
    marks: ".,!?:()…-—'",
    names: 'first word',
    exclaims: ['Let’s play', 'Off we go'],
    banned: 'ви|вас|вам|ваш\\p{L}*',
  },
  ur: {
    letters: 'آاأؤئبپتٹثجچحخدڈذرڑزژسشصضطظعغفقکگلمنںوہھیے\u064B-\u0651',
    marks: '۔،؟!:()…',
    exclaims: ['Off we go'],
    banned: 'تم|تمہارا|تمہاری|تمہارے|تیرا|کیجیے|دیجیے|ٹیپ|چنیں|دھن|پتے|اڑائیں|بلائیں|گنیں|جھولا|جھولے|بڑھیا',
  },
  vi: {
    letters: 'A-Za-zÀÁÂÃÈÉÊÌÍÒÓÔÕÙÚÝàáâãèéêìíòóôõùúýĂăĐđĨĩŨũƠơƯưẠ-ỹ',
    marks: '.,!?:()…',
    banned: 'em|cháu|ạ|chén|ly',
  },
  'zh-Hans': { letters: '一-鿿', marks: '。，、！？：（）…', banned: '您|你们|妳|牠|「|」' },
  'zh-Hant': { letters: '一-鿿', marks: '。，、！？：（）…', banned: '您|妳|你們|裏|着|綫|啓|麪|臺|「|」' },
};
