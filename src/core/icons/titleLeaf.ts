// The leaf beside the title's wordmark. It stands on its stalk at the middle of the bottom edge, so that it can
// sway about "50% 100%"; the page wraps it in an element of its own classes and mirrors one of the two.
export const titleLeaf = `<svg viewBox="0 0 64 96" fill="none" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true" focusable="false">
<path d="M32 3C35 16 59 28 59 52c0 17-12 28-27 31C17 80 5 69 5 52 5 28 29 16 32 3z" fill="#5DB56D"/>
<path d="M32 3C29 16 5 28 5 52c0 17 12 28 27 31z" fill="#93D685"/>
<path d="M26 22C17 30 10 39 10 51" stroke="#E4F8C8" stroke-width="3"/>
<path d="M32 42Q24 38 19 32M32 42q8-4 13-10M32 57Q20 53 13 45M32 57q12-4 19-12M32 71Q21 69 14 61M32 71q11-2 18-10" stroke="#2A6B4F" stroke-width="2.4" opacity=".6"/>
<path d="M32 20C31 46 33 70 32 93" stroke="#2A6B4F" stroke-width="4"/>
</svg>`;
