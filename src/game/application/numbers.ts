/*
 * Types the number operations that screens share. Each takes the application object as `this`, so
 * call them on `OrrinMobile` and don't detach them.
 */
import type { Orrin } from './index';

export interface NumberOptions {
  truncate?: boolean;
  comma_split?: boolean;
  digit_count?: number;
  long_form?: boolean;
}

export interface TruncatedNumber {
  val: unknown;
  /**
   * May be `false` instead of a text, so check it before showing it.
   */
  short_form: string | false;
  long_form: string | false;
}

/** The short number texts of every screen. */
export const numbers = {
  formatNumber(this: Orrin, value: unknown, options?: NumberOptions): string | number {
    throw new Error('not built');
  },

  truncateNumber(this: Orrin, value: unknown, digitCount?: number): TruncatedNumber {
    throw new Error('not built');
  },

  commaSplitNumber(this: Orrin, value: number | string): string {
    throw new Error('not built');
  },

  getOrdinalSuffix(this: Orrin, n: number): 'st' | 'nd' | 'rd' | 'th' {
    throw new Error('not built');
  },
};
