import type { CannedReplies } from '../answers';

/** What a public letter can be made of. */
export interface CannedReplyTable {
  groups: { label: string; entries: CannedReply[] }[];
}

export interface CannedReply {
  /** Its group and its place there, "0,2": what the server is told. */
  idx: string;
  label: string;
}

export const buildPublicResponseArray = (responses: CannedReplies | null | undefined): CannedReplyTable => ({
  groups: Object.entries(responses ?? {}).map(([label, texts], group) => ({
    label,
    entries: Object.entries(texts ?? {}).map(([key, text]) => ({ idx: `${group},${key}`, label: text })),
  })),
});

export const findReply = ({ groups }: CannedReplyTable, idx: string): CannedReply | undefined =>
  groups.flatMap(({ entries }) => entries).find((entry) => entry.idx === idx);

/** "0,2:1,0" in words. What the server doesn't offer any more is left out. */
export const buildPublicMessageString = (message: string, replies: CannedReplyTable): string =>
  message
    .split(':')
    .flatMap((idx) => findReply(replies, idx)?.label ?? [])
    .join('  ');
