/*
 * Compares the page with an earlier snapshot and names what was opened in between and is still
 * there. Each watcher sets up its spies or counts when it is called, and returns a finder that
 * reads the records anew on each call. So watchLeftovers must run before the code under test,
 * inside a running test, because the spies are undone when that test finishes. The finders return
 * texts, and an empty list means that nothing is left.
 */
import { onTestFinished, vi } from 'vitest';
import { $ } from '#kit/document/jquery';

type Finder = () => string[];

/**
 * Without an implementation of its own, the spy still calls the real method, so the page works as
 * before while the calls are recorded.
 */
function spyOn<Target extends object>(target: Target, name: keyof Target & string) {
  const spy = vi.spyOn(target as Record<string, (...given: unknown[]) => unknown>, name as string);
  onTestFinished(() => spy.mockRestore());
  return spy;
}

function watchElements(): Finder {
  const known = new Set(document.body.querySelectorAll('*'));
  // Replaced elements do not count as long as the total has not grown: with 40 elements before and
  // 40 now, one of them new, the finder returns an empty list.
  const { size } = known;
  return () => {
    const now = [...document.body.querySelectorAll('*')];
    const added = now.length > size ? now.filter((element) => !known.has(element)) : [];
    return added.map(({ localName, className }) => `element ${localName}.${className}`);
  };
}

/** For all its handlers of an event, jQuery adds a single listener, so these are counted separately. */
function jQueryHandlers(target: EventTarget): number {
  // `events` maps each event type to a list of handlers, so flattening its values gives their
  // number. A target without handlers counts as 0.
  const { _data } = $ as unknown as { _data(of: object, key: string): object | undefined };
  return Object.values(_data(target, 'events') ?? {}).flat().length;
}

function watchListeners(target: EventTarget): Finder {
  const added = spyOn(target, 'addEventListener').mock;
  const removed = spyOn(target, 'removeEventListener').mock;
  const handlers = jQueryHandlers(target);
  // A listener is over if its signal was aborted, or if the same function was removed for the same
  // type. jQuery's handlers are compared by number, so two extra ones still give one entry.
  return () => [
    ...added.calls
      // A library that probes for a feature adds no function.
      .filter(([, fn]) => fn)
      .filter(([, , options]) => !(options as AddEventListenerOptions)?.signal?.aborted)
      .filter(([type, fn]) => !removed.calls.some((call) => call[0] === type && call[1] === fn))
      .map(([type]) => `listener for ${type}`),
    ...(jQueryHandlers(target) > handlers ? ['handler of jQuery'] : []),
  ];
}

function watchTimers(): Finder {
  const running = new Map<unknown, string>();
  for (const name of ['setTimeout', 'setInterval'] as const) {
    // The original is taken before the spy replaces it. Otherwise the replacement below would call
    // itself without end.
    const start = window[name].bind(window);
    spyOn(window, name).mockImplementation((callback, delay, ...given) => {
      const timer = start(
        () => {
          // A timeout is over once it fires, but an interval goes on until it is cleared, and so
          // stays in the map.
          if (name === 'setTimeout') running.delete(timer);
          (callback as (...all: unknown[]) => void)(...given);
        },
        Number(delay ?? 0),
      );
      running.set(timer, `${name} of ${delay} ms`);
      return timer;
    });
  }
  // Browsers number timeouts and intervals from one pool, and either function clears both. So a
  // timer is looked up in the calls of both.
  const stops = [spyOn(window, 'clearTimeout').mock, spyOn(window, 'clearInterval').mock];
  const isStopped = (timer: unknown) => stops.some(({ calls }) => calls.flat().includes(timer));
  return () => [...running].filter(([timer]) => !isStopped(timer)).map(([, name]) => name);
}

function watchObservers({ name, prototype }: { name: string; prototype: object }): Finder {
  const observer = prototype as MutationObserver;
  const started = spyOn(observer, 'observe').mock;
  const ended = spyOn(observer, 'disconnect').mock;
  // A MutationObserver has no `unobserve`, and spying on a missing method would fail.
  const left = 'unobserve' in observer ? spyOn(observer, 'unobserve').mock.calls : [];
  // `contexts` holds the observer on which a method was called. A disconnect ends whatever that
  // observer watched, while an `unobserve` is matched by its element.
  const isOver = (one: unknown, target: unknown) =>
    ended.contexts.includes(one) || left.some(([element]) => element === target);
  return () =>
    started.calls.filter(([target], at) => !isOver(started.contexts[at], target)).map(() => name);
}

/** Returns a function that lists what has been opened on the page since this call, and not closed. */
export function watchLeftovers(): Finder {
  const finders = [
    watchElements(),
    watchTimers(),
    ...[window, document, document.body].map(watchListeners),
    ...[ResizeObserver, MutationObserver, IntersectionObserver].map(watchObservers),
  ];
  return () => finders.flatMap((find) => find());
}
