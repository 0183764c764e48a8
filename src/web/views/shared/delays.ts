import type { Owner } from '#core/components/lifetime';

/** Runs callbacks a little later, and drops those that still wait when the view ends. */
export class Delays {
  private readonly timers = new Set<ReturnType<typeof setTimeout>>();

  constructor(view: Pick<Owner, 'own'>) {
    view.own(() => {
      for (const timer of this.timers) clearTimeout(timer);
    });
  }

  run(delay: number, callback: () => void): void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      callback();
    }, delay);
    this.timers.add(timer);
  }
}
