// The leaf beside the title's wordmark. It stands on its stalk at the middle of the bottom edge, so that it can
// sway about "50% 100%"; the page wraps it in an element of its own classes and mirrors one of the two.
export const titleLeaf = `<svg viewBox="0 0 64 96" fill="none" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true" focusable="false">
<path d="M32 3C50 18 58 36 55 53c-2.5 15-12 25-23 29C21 78 11.5 68 9 53 6 36 14 18 32 3z" fill="#6DBB7B"/>
<path d="M32 3C14 18 6 36 9 53c2.5 15 12 25 23 29z" fill="#8FD18F"/>
<path d="M32 16v77" stroke="#36574F" stroke-width="3.5"/>
<path d="M32 34 20 25M32 34l12-9M32 50 15 39M32 50l17-11M32 66 17 55M32 66l15-11" stroke="#36574F" stroke-width="2.2" opacity=".55"/>
</svg>`;
