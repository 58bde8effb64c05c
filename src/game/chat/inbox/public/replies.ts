import type { CannedReplies } from '../answers';

/** The ready replies for public letters. */
export interface CannedReplyTable {
  groups: { label: string; entries: CannedReply[] }[];
}

export interface CannedReply {
  /** Group and position, such as "0,2". This is sent to the server. */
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

/** Returns the text for ids such as "0,2:1,0". Replies that no longer exist are left out. */
export const buildPublicMessageString = (message: string, replies: CannedReplyTable): string =>
  message
    .split(':')
    .flatMap((idx) => findReply(replies, idx)?.label ?? [])
    .join('  ');
