import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** A help article, which staff write outside the game. Title and body are markup. */
export interface Article {
  id: Numeric;
  title: string;
  body: string;
}

export type Category = 'general' | 'purchasing' | 'gameplay';

export interface FaqAnswer extends Envelope {
  articles?: Article[];
  /** The value of the current category is true. */
  category?: Partial<Record<Category, boolean>>;
  /** Whether players send support tickets instead of e-mails. */
  helpshift_enabled?: boolean;
  helpshift_categories?: Record<string, string>;
  email?: string;
  first_name?: string;
}

/** The list of topics, or the articles of one topic. */
export interface HelpCentreAnswer extends Envelope {
  menu_items?: { id: Numeric; icon: string; name: string }[];
  category?: string;
  articles?: Article[];
}

export interface TutorialAnswer extends Envelope {
  videos?: { id: Numeric; title: string; url: string }[];
}

declare module '../../../framework/names' {
  interface Answers {
    'load_kayako_faq/general': FaqAnswer;
    [path: `load_kayako_faq/${string}`]: FaqAnswer;
    load_kayako_help: HelpCentreAnswer;
    [path: `load_kayako_help/${string}`]: HelpCentreAnswer;
    load_tutorial: TutorialAnswer;
    'send_support_email/': Envelope & { txn_result?: boolean; message?: string };
    'do_submit_hs_ticket/': Envelope;
  }
}
