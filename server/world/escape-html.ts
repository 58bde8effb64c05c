/**
 * Escapes HTML. The client draws most of the server's messages as markup, so names in them must be escaped: players
 * choose their names and could put markup into them.
 */
export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
