import type { Orrin } from './index';

export interface SocialLink {
  link: string;
  stub: string;
  txt?: string;
}
export type SocialLinkRecord = { base_string?: string; link_count?: number } & Record<string, unknown>;

export const texts = {
  validateEmail(this: Orrin, text: string): boolean {
    throw new Error('not built');
  },

  hashCode(this: Orrin, value: unknown): number {
    throw new Error('not built');
  },

  renderSocialLink(this: Orrin, record: SocialLinkRecord): string {
    throw new Error('not built');
  },
};
