import _ from 'underscore';
import type { Orrin } from '../orrin';

interface SocialLink {
  link: string;
  /** What the text holds in the link's place. */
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

  /** Markup with nothing but the links in it: the rest comes from players. Leaves only the links in the record. */
  renderSocialLink(this: Orrin, record: SocialLinkRecord): string {
    const { base_string, link_count } = record;
    if (base_string === undefined || link_count === undefined) return '';
    delete record.base_string;
    delete record.link_count;

    // Texts and finished links by turns. A stub is looked for in the texts only: a link may name a player like one.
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
