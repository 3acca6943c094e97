// The icons of the jungle and of other wild places, in colours of their own.
export const wildlifeIcons = {
  'wildlife-toucan':
    '<path d="M11.5 5c4.8-2 9.5.5 10 6.5-3.5-1-6.3-.7-9.3.5z" fill="#F7A440"/><path d="M11.5 5A4.7 4.7 0 0 0 7.7 3C4.5 3 2.8 5.5 2.8 9c0 4 1 7 3 9.5l-1 2.5H10c2.3-2.5 3-5.5 2.2-9z" fill="#6C8C93"/><path d="M11.7 11.5c-3 1-5-.5-5-3 0-1.8 1.3-3 3-3 1.3 0 2.2.7 2.3 2z" fill="#FFF3D0" stroke="none"/><path d="M9 8.3h.01" stroke-width="2.4"/>',
  'wildlife-elephant':
    '<path d="M8.5 6C6 3.8 2.5 5 2.5 9.3c0 3.7 2.7 6 5.7 4.7M15.5 6c2.5-2.2 6-1 6 3.3 0 3.7-2.7 6-5.7 4.7" fill="#C3D5E0"/><path d="M7.8 9a4.2 4.8 0 0 1 8.4 0c0 3.5-1.7 4.5-1.7 7.5 0 1.5 1.5 2 2.7 1.3-.3 2.7-5.7 4.2-6.9-.3-.7-3-2.5-5-2.5-8.5z" fill="#9DB9CA"/><path d="M10.3 9.5h.01M13.7 9.5h.01" stroke-width="2"/>',
  'wildlife-bridge':
    '<path d="M3.5 16.3c5 3.2 12 3.2 17 0" stroke="#B9773F" stroke-width="3.6"/><path d="M3.5 4v17M20.5 4v17M3.5 7.5c5 4.7 12 4.7 17 0M8 10.3v5.5M12 11v6M16 10.3v5.5"/>',
  'wildlife-orchid':
    '<path d="M12 11C8.5 9 9 3.5 12 2.8c3 .7 3.5 6.2 0 8.2z" fill="#F6B3D0"/><path d="M12 12c-2.5 3.3-8.5 2.7-9.3-1C2.5 7 8.5 6.8 12 11c3.5-4.2 9.5-4 9.3 0-.8 3.7-6.8 4.3-9.3 1z" fill="#EE8FB8"/><path d="M12 12.5c3 1.5 3.5 4 2.5 6.5-.5 1.3-1.5 2-2.5 2.3-1-.3-2-1-2.5-2.3-1-2.5-.5-5 2.5-6.5z" fill="#FFD56B"/>',
  'wildlife-parrot':
    '<path d="M7.8 9C7.5 5.3 9.8 2.8 13 2.8c3.7 0 5.5 2.7 5.5 6.7 0 4-1.5 6-3.3 7.5L13.5 21.5l-3-4.3C8.5 15.5 8 12.5 7.8 9z" fill="#F0705F"/><path d="M18.5 9.5c0 4-1.5 6-3.3 7.5-2.5-.5-3.2-3.5-2-6 1-1.8 3-2.3 5.3-1.5z" fill="#5DB878"/><path d="M8.6 5.2C5.5 4.8 4 7.5 5.3 10.3c.7-.9 1.5-1.3 2.5-1.3z" fill="#FFD56B"/><path d="M11.7 7h.01" stroke-width="2.4"/><path d="M4 17.5h5.5M16.5 17.5H20"/>',
  'wildlife-raft':
    '<path d="M12 11V2.8"/><path d="M12 3.5c3.5-.5 6 .8 7.5 3.5-3 1.5-5.5 1.5-7.5 0z" fill="#78C46E"/><path d="M3 11h18" /><g fill="#DFA263"><circle cx="5.8" cy="14" r="2.8"/><circle cx="12" cy="14" r="2.8"/><circle cx="18.2" cy="14" r="2.8"/></g><path d="M2.8 20.5c2.3-1.6 3.8-1.6 6.2 0 2.3 1.6 3.7 1.6 6 0 2.4-1.6 3.9-1.6 6.2 0" stroke="#3E9DB8"/>',
  'wildlife-leaves':
    '<path d="M12 14C7.5 11 8 5.5 12 2.5c4 3 4.5 8.5 0 11.5z" fill="#A5D97E"/><path d="M11.5 16.5C7 18.5 3.2 16 2.5 11c4.5-.8 8.3 1 9 5.5zM12.5 16.5c4.5 2 8.3-.5 9-5.5-4.5-.8-8.3 1-9 5.5z" fill="#68B868"/><path d="M12 7v14.5"/>',
  'wildlife-fossil':
    '<path d="M12.3 12.3c.3-1.5-1.6-2.3-2.9-1-1.7 1.7-.6 5 2.4 5.2 3.5.2 5.5-2.7 5-6C16.3 6.5 12.5 4.5 9 5.5c-4.5 1.3-6.8 5.5-5.7 9.7 1.2 4.5 5.5 6.8 10 6 4.2-.7 7.2-4 7.7-8.2-1.5.5-3 .3-4.2-.5" fill="#EBCB93"/><path d="m5.2 8.7 2 1.8M4.5 17.5l2.7-1.7M10.5 21l.6-2.5M17.5 19l-1.7-2M12 5.5 11.7 8"/>',
  'wildlife-tracks':
    '<g stroke="#8E6BB0" fill="#8E6BB0" stroke-width="1.6"><path d="M7 21c-1.4 0-2.1-1.2-1.9-2.5L2.8 14l3 1.7L7 11l1.2 4.7 3-1.7-2.3 4.5c.2 1.3-.5 2.5-1.9 2.5z"/><path d="M17 13c-1.4 0-2.1-1.2-1.9-2.5L12.8 6l3 1.7L17 3l1.2 4.7 3-1.7-2.3 4.5c.2 1.3-.5 2.5-1.9 2.5z"/></g>',
  'wildlife-nest':
    '<g fill="#FFF3D0"><path d="M5.3 13c-.8-4 .7-7.3 3-7.3s3.7 3.3 3 7.3M12.7 13c-.8-4 .7-7.3 3-7.3s3.7 3.3 3 7.3"/><path d="M8.8 13C8 8.5 9.5 4 12 4s4 4.5 3.2 9"/></g><path d="M2.5 12.5h19c0 4.8-3.8 8-9.5 8s-9.5-3.2-9.5-8z" fill="#C98F5A"/><path d="m7 15.5 3 2M17 15.5l-3 2"/>',
  'wildlife-volcano':
    '<path d="M2.5 20.8c3.5-2.5 5-6.5 6-10.8h7c1 4.3 2.5 8.3 6 10.8z" fill="#B79A8C"/><path d="M8.5 10h7l.7 2.7c-1.2 1.6-2.4.3-3 1.8-.7 1.8-1.9 1.5-2.4 0-.5-1.6-1.8-.4-3-1.8z" fill="#F2705C"/><path d="M12 7V3M8 6.5 6.5 4M16 6.5 17.5 4" stroke="#EE7A3C"/>',
  'wildlife-crane':
    '<path d="M2.8 6.5h6v5.5h-6z" fill="#FFD56B"/><path d="M8.8 21V3M5.5 21h6.6M8.8 6.5h12.4"/><path d="M18 6.5v6.3a3 3 0 1 1-3 3.2" stroke="#D9634F" stroke-width="2.4"/>',
  'wildlife-fish-tray':
    '<path d="M3.5 9c3.3-5 9.5-5 13 0l4-3v6.5l-4-2.8c-3.5 4.8-9.7 4.3-13-.7z" fill="#79C6DC"/><path d="M7.5 8.3h.01" stroke-width="2.3"/><path d="M2.5 16.5h19l-2 4h-15z" fill="#FFD56B"/>',
  'wildlife-snowman':
    '<g fill="#FFFFFF"><circle cx="12" cy="16" r="5.5"/><circle cx="12" cy="8" r="3.8"/></g><path d="M7.5 5h9M9.5 5V2.3h5V5" fill="#5F88B5"/><path d="m12.5 8.3 4 .9" stroke="#EE8A3C" stroke-width="2.2"/><path d="M6.8 14 3 11.5M17.2 14l3.8-2.5M12 14.5h.01M12 17.8h.01"/>',
  'wildlife-ice':
    '<path d="M3.5 14.5 7 6l4.5 2.5L15 3l5.5 11.5z" fill="#DDF4FA"/><path d="m11.5 8.5-1.8 6M15 3l-.5 6.5 2 5"/><path d="M2.5 18.5c2.4-1.7 3.9-1.7 6.3 0 2.4 1.7 4 1.7 6.4 0 2.4-1.7 3.9-1.7 6.3 0" stroke="#3E9DB8" stroke-width="2.4"/>',
  'wildlife-seal':
    '<path d="M4.5 8.5C5 5.3 7 3.3 9.8 3.3s4.7 2 4.9 4.7c.3 4.5 2.3 7.5 6.8 7.5-.5 1.3-1.3 2-2.5 2.3.8.8 1.2 1.7 1 3H8c-2.5 0-3.5-2-3.3-4.3.2-2.2.7-3.2.5-4.7-2-.3-2.7-1.8-.7-3.3z" fill="#A9BECB"/><path d="M9.3 7.7h.01M4.6 9h.01" stroke-width="2.5"/><path d="M11.5 14.5c.5 2.3-.3 4.5-2.5 6.3"/>',
  'wildlife-chimes':
    '<path d="M3 5.5c6-2.5 12-2.5 18 0"/><g stroke-width="3"><path d="M5.5 9v6" stroke="#5FB2D0"/><path d="M9.9 8v10.5" stroke="#9A86C9"/><path d="M14.2 8v12.5" stroke="#F0A93A"/><path d="M18.5 9v8" stroke="#5DB878"/></g>',
  'wildlife-ferry':
    '<path d="M6.8 15V9c0-3.7 2-6.2 5.2-6.2s5.2 2.5 5.2 6.2v6z" fill="#47687C"/><path d="M12 7.5c-1.3-1.6-3.5-.8-3.5 1.5 0 1.5.5 2.5.5 6h6c0-3.5.5-4.5.5-6 0-2.3-2.2-3.1-3.5-1.5z" fill="#FFFFFF" stroke="none"/><path d="M10.3 9.3h.01M13.7 9.3h.01" stroke-width="1.6"/><path d="M12 11.3v.4" stroke="#F59A2F" stroke-width="2.4"/><path d="M2.5 14.5h19c-.7 3.7-2.5 6-5 6h-9c-2.5 0-4.3-2.3-5-6z" fill="#F0705F"/>',
};
