import { flagIn } from '../../views/server-values';

/**
 * A switch whose state is stored on the server. It follows each tap at once, and shows the server's state when all requests
 * are answered.
 */
export class PushSwitch {
  private savedState: boolean;
  private taps = 0;
  private pendingRequests = 0;
  /** Number of the latest tap that was answered. Answers may arrive out of order. */
  private lastAnsweredTap = 0;

  constructor(public isOn: boolean) {
    this.savedState = isOn;
  }

  async toggle(ask: () => Promise<{ enabled: boolean } | undefined>, draw: () => void): Promise<void> {
    const tap = ++this.taps;
    this.pendingRequests += 1;
    this.isOn = !this.isOn;
    draw();
    const answer = await ask();
    this.pendingRequests -= 1;
    if (answer && tap > this.lastAnsweredTap) {
      this.lastAnsweredTap = tap;
      this.savedState = flagIn(answer.enabled) ?? this.savedState;
    }
    if (this.pendingRequests) return;
    this.isOn = this.savedState;
    draw();
  }
}
