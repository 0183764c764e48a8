/**
 * Does what the escape key does in a message without a close button. With several buttons the user has to choose.
 * Enter may press none, and few users think of Space.
 */
export function pressOnlyButton(foot?: Element | null): void {
  const buttons = foot?.querySelectorAll('button') ?? [];
  if (buttons.length === 1) buttons[0]?.click();
}
