/** A value that refills with time, one point after the other: energy, stamina or health. */
export class Meter {
  private points: number;
  /** When the current refill began, in milliseconds since 1970. */
  private since = Date.now();

  /** `step` is the number of seconds until a point is refilled. */
  constructor(
    public max: number,
    public step: number,
  ) {
    this.points = max;
  }

  /** Changes the number of seconds for each point. Points refilled so far stay. */
  setStep(step: number): void {
    this.set(this.value());
    this.step = step;
  }

  value(now = Date.now()): number {
    return Math.max(this.points, Math.min(this.max, this.points + this.pointsRegained(now)));
  }

  /** Returns the seconds until the next point, or 0 when full. */
  secondsToNext(now = Date.now()): number {
    if (this.value(now) >= this.max) return 0;
    return Math.ceil((this.since - now) / 1000) + this.step * (this.pointsRegained(now) + 1);
  }

  /** Spends points. Returns false and spends none if there are too few. */
  spend(points: number): boolean {
    const left = this.value() - points;
    if (left >= 0) this.set(left);
    return left >= 0;
  }

  /** Adds points, even beyond the maximum. */
  add(points: number): void {
    this.set(this.value() + points);
  }

  refill(): void {
    this.set(Math.max(this.value(), this.max));
  }

  private set(points: number): void {
    const now = Date.now();
    // Keep the time that has already passed for the next point.
    this.since = this.value(now) < this.max ? this.since + this.pointsRegained(now) * this.step * 1000 : now;
    this.points = points;
  }

  private pointsRegained(now: number): number {
    return Math.max(0, Math.floor((now - this.since) / 1000 / this.step));
  }
}
