const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** The value as text that is safe inside HTML. */
export function escapeHtml(value: unknown): string {
  return String(value).replace(/[&<>"']/g, character => ENTITIES[character]);
}
