/**
 * Does what the Escape key and the phone's back key do in a message without a close button: it
 * presses the only button. With several buttons, the user has to choose, and only the user may say
 * yes. Enter may press no button, and few users think of Space.
 */
export function pressOnlyButton(foot?: Element | null): void {
  const [button, ...others] = foot?.querySelectorAll('button') ?? [];
  if (others.length === 0 && !button?.matches('.dialogBtnYes')) button?.click();
}
