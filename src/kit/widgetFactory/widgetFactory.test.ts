/*
 * Checks through a small subclass how a widget merges its options and runs its clean-up when
 * destroyed.
 */
import { expect, it, vi } from 'vitest';
import { FactoryWidget } from './widgetFactory';

interface Options {
  showOn: string;
  limit: number;
  record?: object;
}

class Calendar extends FactoryWidget<Options> {
  /**
   * The constructor already runs _init, so a real field could be reset to undefined afterwards.
   * With "declare", no field is emitted.
   */
  declare drawnWith: Options;
  protected override getDefaults(): Partial<Options> {
    return { showOn: 'focus', limit: 10 };
  }

  protected override _init(): void {
    this.drawnWith = { ...this.options };
  }
}

it('draws with the given options over the defaults', () => {
  const record = { id: 1 };
  // An undefined option falls back to its default, but 0 counts as given.
  const { drawnWith } = new Calendar({ limit: 0, showOn: undefined, record });
  expect(drawnWith).toEqual({ showOn: 'focus', limit: 0, record });
  expect(drawnWith.record).toBe(record);
  expect(new Calendar().drawnWith).toEqual({ showOn: 'focus', limit: 10 });
});

it('closes what it has opened', () => {
  const calendar = new Calendar();
  const cleanUp = vi.fn();
  calendar.own(cleanUp);
  calendar.destroy();
  expect(cleanUp).toHaveBeenCalledOnce();
  expect(calendar.hasEnded).toBe(true);
});
