/** Milliseconds that each banner stays, and that it takes to move on. */
const STAY = 3000;
const MOVE = 300;

/** A finger that moves less has tapped. */
const TAP = 8;

interface Slider {
  /** Moves on by itself. */
  auto?: boolean;
  onChange(index: number): void;
}

/** Lets the player swipe through a strip, round and round, until it leaves the page. */
export function slide(strip: HTMLElement, { auto, onChange }: Slider): void {
  const banners = new Banners(strip.querySelectorAll<HTMLElement>('.swiper-slide'), onChange);
  let timer = 0;
  const wait = () => {
    clearTimeout(timer);
    if (auto) timer = window.setTimeout(moveOn, STAY);
  };
  const moveOn = () => {
    if (!strip.isConnected) return;
    banners.move(1);
    wait();
  };
  wait();

  // The browser would drag the picture instead.
  strip.addEventListener('dragstart', (event) => event.preventDefault());
  strip.addEventListener('pointerdown', (down) => {
    if (!down.isPrimary) return;
    // Not under the finger.
    clearTimeout(timer);
    const ended = new AbortController();
    const { signal } = ended;
    let shift = 0;
    const drag = ({ clientX }: PointerEvent) => {
      const distance = clientX - down.clientX;
      if (!shift && Math.abs(distance) < TAP) return;
      shift = distance / strip.clientWidth;
      banners.hold(shift);
    };
    const end = ({ type, timeStamp }: PointerEvent) => {
      ended.abort();
      wait();
      if (!shift) return;
      const isSwipe = type === 'pointerup' && (Math.abs(shift) > 0.5 || timeStamp - down.timeStamp < MOVE);
      banners.move(isSwipe ? -Math.sign(shift) : 0, shift);
    };
    document.addEventListener('pointermove', drag, { signal });
    document.addEventListener('pointerup', end, { signal });
    document.addEventListener('pointercancel', end, { signal });
  });
}

/** A tap on what moves may have been meant for the banner before. */
export const isSliding = (banner: HTMLElement): boolean =>
  Boolean(banner.closest('.swiper-slide')?.getAnimations().length);

/** One is seen, and while it moves the next on that side. A shift is a share of their width. */
class Banners {
  private readonly all: HTMLElement[];
  private seen = 0;

  constructor(
    banners: Iterable<HTMLElement>,
    private readonly onChange: (index: number) => void,
  ) {
    this.all = [...banners];
  }

  hold(shift: number): void {
    const side = shift > 0 ? -1 : 1;
    const next = this.beside(side);
    for (const [index, { style }] of this.all.entries()) {
      style.translate = at(index === this.seen ? shift : index === next ? shift + side : 1);
    }
  }

  /** To the next one (1), the one before (-1), or back to where it was (0). */
  move(step: number, shift = 0): void {
    const side = step || (shift > 0 ? -1 : 1);
    const next = this.beside(side);
    this.all[this.seen]?.animate({ translate: [at(shift), at(-step)] }, EASE);
    this.all[next]?.animate({ translate: [at(shift + side), at(side - step)] }, EASE);
    if (step) {
      this.seen = next;
      this.onChange(next);
    }
    this.hold(0);
  }

  private beside(side: number): number {
    return (this.seen + side + this.all.length) % this.all.length;
  }
}

const EASE = { duration: MOVE, easing: 'ease-out' };
const at = (shift: number): string => `${shift * 100}%`;
