import type { BrowserCommand } from 'vitest/node';

declare module 'vitest/browser' {
  interface BrowserCommands {
    /** Moves the pointer off the page. */
    parkPointer(): Promise<void>;
  }
}

export const parkPointer: BrowserCommand<[]> = ({ page }) => page.mouse.move(-10, -10);
