// The leaf beside the name on the title screen. Its stalk ends in the middle of the bottom edge, about which the style
// sheet sways it. The page shows it twice, the second time mirrored.
export const titleLeaf = `<svg viewBox="0 0 64 96" fill="none" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true" focusable="false">
<path d="M32 3C37 17 60 28 60 52c0 18-13 29-28 31C17 81 4 70 4 52 4 28 27 17 32 3z" fill="#3F9E62"/>
<path d="M32 7c4 13 24 23 24 44 0 16-11 26-24 28z" fill="#67BE70"/>
<path d="M32 7C28 20 8 30 8 51c0 16 11 26 24 28z" fill="#9BDB86"/>
<path d="M24 25c-7 7-11 14-11.5 22" stroke="#E9FACF" stroke-width="3.5"/>
<path d="M32 43q-7-3-11-9M32 43q7-3 11-9M32 57q-11-3-17-11M32 57q11-3 17-11M32 70q-10-1-16-9M32 70q10-1 16-9" stroke="#2A6B4F" stroke-width="2.4" opacity=".55"/>
<path d="M32 22V93" stroke="#2A6B4F" stroke-width="4"/>
</svg>`;
