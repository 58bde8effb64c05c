/** Points that are spent and return one by one with time: energy, stamina, health. */
export class Meter {
  private points: number;
  /** Since when the next point is on its way. */
  private since = Date.now();

  /** `step` is the seconds that a point takes. */
  constructor(
    public max: number,
    public step: number,
  ) {
    this.points = max;
  }

  /** Points take so many seconds from now on. Those that have returned stay. */
  pace(step: number): void {
    this.set(this.value());
    this.step = step;
  }

  value(now = Date.now()): number {
    return Math.max(this.points, Math.min(this.max, this.points + this.returned(now)));
  }

  /** Seconds to the next point, 0 when full. */
  next(now = Date.now()): number {
    if (this.value(now) >= this.max) return 0;
    return Math.ceil((this.since - now) / 1000) + this.step * (this.returned(now) + 1);
  }

  /** False, with nothing spent, when there are too few. */
  spend(points: number): boolean {
    const left = this.value() - points;
    if (left >= 0) this.set(left);
    return left >= 0;
  }

  /** More than the maximum stays until it is spent. */
  add(points: number): void {
    this.set(this.value() + points);
  }

  refill(): void {
    this.set(Math.max(this.value(), this.max));
  }

  private set(points: number): void {
    const now = Date.now();
    // The next point keeps the time that it has waited.
    this.since = this.value(now) < this.max ? this.since + this.returned(now) * this.step * 1000 : now;
    this.points = points;
  }

  private returned(now: number): number {
    return Math.max(0, Math.floor((now - this.since) / 1000 / this.step));
  }
}
