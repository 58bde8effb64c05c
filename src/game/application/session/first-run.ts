import { OrrinMobile } from '../orrin';

const STAGE_KEY = 'ftue_tracking';

/** How far the very first start of an installation has come. */
type Stage =
  'ftue_framework_initialized' | 'ftue_app_initialized' | 'ftue_login_prompt' | 'ftue_sign_up' | 'ftue_login';

/** Whether the first start is under way and has now come from one stage to the next. */
export function advanceFirstRun(from: Stage | false, to: Stage): boolean {
  const { framework } = OrrinMobile;
  if (framework.getString(STAGE_KEY) !== from) return false;
  framework.writeString(STAGE_KEY, to);
  return true;
}
