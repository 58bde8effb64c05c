import { OrrinMobile } from '../orrin';

const STAGE_KEY = 'ftue_tracking';

/** Stages of the very first start of an installation. */
type Stage =
  'ftue_framework_initialized' | 'ftue_app_initialized' | 'ftue_login_prompt' | 'ftue_sign_up' | 'ftue_login';

/** Moves the first start from one stage to the next. Returns false if it isn't in stage `from`. */
export function advanceFirstRun(from: Stage | false, to: Stage): boolean {
  const { framework } = OrrinMobile;
  if (framework.getString(STAGE_KEY) !== from) return false;
  framework.writeString(STAGE_KEY, to);
  return true;
}
