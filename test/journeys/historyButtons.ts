import type { Page } from 'playwright-core';
import { expect } from 'vitest';

type Watched = typeof window & { stepsDone: number };

/** Counts the steps in the history that the browser has done for the user, and those that the page has refused. */
function countSteps(): void {
  const watched = window as Watched;
  watched.stepsDone = 0;
  const count = () => void watched.stepsDone++;
  navigation.addEventListener('navigate', (event) => {
    if (event.navigationType !== 'traverse' || !event.userInitiated) return;
    navigation.addEventListener('currententrychange', count, { once: true });
    setTimeout(() => {
      if (!event.defaultPrevented) return;
      navigation.removeEventListener('currententrychange', count);
      count();
    });
  });
}

/**
 * Presses the browser's own back and forward buttons. Unlike a step that code takes, the page can refuse only one of these
 * after each tap, and they skip what it has added to the history without one. The browser takes whatever a test runs in
 * the page for a tap, so between two presses a test may only `read`.
 */
export async function historyButtons(page: Page) {
  const browser = await page.context().newCDPSession(page);
  await page.evaluate(countSteps);

  /** Returns the value of an expression in the page. */
  async function read<Value>(expression: string): Promise<Value> {
    const options = { expression, returnByValue: true };
    const { result } = await browser.send('Runtime.evaluate', options);
    return result.value as Value;
  }

  async function pressAtOnce(button: 'back' | 'forward'): Promise<void> {
    const mouse = { x: 0, y: 0, button, clickCount: 1 };
    await browser.send('Input.dispatchMouseEvent', { type: 'mouseReleased', ...mouse });
  }

  return {
    read,
    pressAtOnce,
    /**
     * Presses a button, and waits until the browser has gone to another entry of the page, which may undo that, or until the
     * page has refused it.
     */
    async press(button: 'back' | 'forward'): Promise<void> {
      const before = await read<number>('stepsDone');
      await pressAtOnce(button);
      await expect.poll(() => read('stepsDone')).not.toBe(before);
    },
  };
}
