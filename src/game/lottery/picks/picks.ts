/** The tickets that the player is filling in. The last one is the current one. Numbers keep the order of picking. */
export class Picks {
  readonly tickets: string[][] = [[]];

  constructor(
    private readonly numbersPerTicket: number,
    private readonly maxTickets: number,
  ) {}

  get current(): string[] {
    return this.tickets.at(-1) ?? [];
  }

  get isFull(): boolean {
    return this.current.length === this.numbersPerTicket;
  }

  get canAdd(): boolean {
    return this.isFull && this.tickets.length < this.maxTickets;
  }

  /** Adds or removes a number. A full ticket takes no further numbers. */
  toggle(number: string): void {
    const place = this.current.indexOf(number);
    if (place >= 0) this.current.splice(place, 1);
    else if (!this.isFull) this.current.push(number);
  }

  add(): void {
    if (this.canAdd) this.tickets.push([]);
  }

  /** Removes the current ticket. If it is the only one, an empty ticket replaces it. */
  remove(): void {
    this.tickets.pop();
    if (!this.tickets.length) this.tickets.push([]);
  }
}
