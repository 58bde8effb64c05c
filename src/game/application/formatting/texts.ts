import _ from 'underscore';
import type { Orrin } from '../orrin';

interface SocialLink {
  link: string;
  /** The placeholder in the text that the link replaces. */
  stub: string;
  txt?: string;
}
export type SocialLinkRecord = { base_string?: string; link_count?: number } & Record<string, unknown>;

export const texts = {
  validateEmail(text: string): boolean {
    return /^[\w.'+-]+@[a-z\d-]+\.[a-z\d.-]+$/i.test(text);
  },

  hashCode(value: unknown): number {
    const text = String(value);
    let hash = 0;
    for (let index = 0; index < text.length; index++) hash = (Math.imul(31, hash) + text.charCodeAt(index)) | 0;
    return hash;
  },

  /**
   * Returns markup in which only the links are HTML, since players have written the rest. It removes all fields except
   * the links from the record.
   */
  renderSocialLink(this: Orrin, record: SocialLinkRecord): string {
    const { base_string, link_count } = record;
    if (base_string === undefined || link_count === undefined) return '';
    delete record.base_string;
    delete record.link_count;

    // Texts and finished links alternate. Search for placeholders in the texts only, because a link's text may contain
    // one.
    const parts = [base_string];
    for (const { stub, link, txt } of Object.values(record).filter(isLink)) {
      const index = parts.findIndex((part, position) => position % 2 === 0 && part.includes(stub));
      const text = parts[index];
      if (text === undefined) continue;
      const start = text.indexOf(stub);
      const anchor = this.framework.html('faction_board_stub_link', { text: txt, stub: link });
      parts.splice(index, 1, text.slice(0, start), anchor, text.slice(start + stub.length));
    }
    return parts.map((part, position) => (position % 2 === 0 ? _.escape(part) : part)).join('');
  },
};

function isLink(entry: unknown): entry is SocialLink {
  const { link, stub } = (entry ?? {}) as Partial<SocialLink>;
  return Boolean(link && stub);
}
