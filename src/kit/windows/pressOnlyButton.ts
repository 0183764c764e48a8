/**
 * Does what the Escape key and the phone's back key do in a message without a close button: it
 * presses the only button. With several buttons, the user has to choose. Enter may press no button,
 * and few users think of Space.
 */
export function pressOnlyButton(foot?: Element | null): void {
  const buttons = foot?.querySelectorAll('button') ?? [];
  if (buttons.length === 1) buttons[0]?.click();
}
