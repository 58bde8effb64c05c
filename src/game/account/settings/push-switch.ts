import { flagIn } from '../../views/server-values';

/** A switch that the server keeps. It shows each tap at once, and once all are answered what has come of them. */
export class PushSwitch {
  private kept: boolean;
  private taps = 0;
  private waiting = 0;
  /** The last tap that was answered: answers may overtake each other. */
  private answered = 0;

  constructor(public isOn: boolean) {
    this.kept = isOn;
  }

  async flip(ask: () => Promise<{ enabled: boolean } | undefined>, draw: () => void): Promise<void> {
    const tap = ++this.taps;
    this.waiting += 1;
    this.isOn = !this.isOn;
    draw();
    const answer = await ask();
    this.waiting -= 1;
    if (answer && tap > this.answered) {
      this.answered = tap;
      this.kept = flagIn(answer.enabled) ?? this.kept;
    }
    if (this.waiting) return;
    this.isOn = this.kept;
    draw();
  }
}
