// The icons for looking around and for the way home.
export const placeIcons = {
  look: '<path d="M3 6.5h8v5.3H3zM11 4.3h9.3v9.7H11z" transform="rotate(-24 12 9.5)"/><path d="M4.3 17.8c3.9 3.4 10.3 3.6 14.7 0M19.7 21v-3.9h-3.9"/>',
  'look-fixed': '<path d="M3 7h8.5v5.5H3zM11.5 5H20.5v9.5h-9zM10.5 14.5 7 21M13.5 14.5 17 21M12 14.5V18"/>',
  island:
    '<path d="M3.5 18c1.5-3.7 5-5.5 8.5-5.5s7 1.8 8.5 5.5z" fill="#FFD56B"/><path d="M11.8 13c.7-2.5.7-4.5 0-6.5" stroke="#9A633A" stroke-width="2.4"/><path d="M12 6.7C10 4.3 7 4.3 5 7.5c3-.6 5-.5 7-.8zM12 6.7c2-2.4 5-2.4 7 .8-3-.6-5-.5-7-.8zM12 6.7C10.5 4.5 11 3 13.5 2.3c.8 1.7.2 3.2-1.5 4.4z" fill="#5DB878" stroke="#2F8F5F"/><path d="M2.5 21c2.4-1.4 3.9-1.4 6.3 0 2.4 1.4 4 1.4 6.4 0 2.4-1.4 3.9-1.4 6.3 0" stroke="#3E9DB8"/>',
};
