/** The tickets that the player fills in, in the order of picking. The last one is the current. */
export class Picks {
  readonly tickets: string[][] = [[]];

  constructor(
    private readonly places: number,
    private readonly most: number,
  ) {}

  get current(): string[] {
    return this.tickets.at(-1) ?? [];
  }

  get isFull(): boolean {
    return this.current.length === this.places;
  }

  get canAdd(): boolean {
    return this.isFull && this.tickets.length < this.most;
  }

  /** On a full ticket a number can only be taken out. */
  toggle(number: string): void {
    const place = this.current.indexOf(number);
    if (place >= 0) this.current.splice(place, 1);
    else if (!this.isFull) this.current.push(number);
  }

  add(): void {
    if (this.canAdd) this.tickets.push([]);
  }

  /** The only one is emptied. */
  remove(): void {
    this.tickets.pop();
    if (!this.tickets.length) this.tickets.push([]);
  }
}
