/** Within a text, keys follow each other within this many milliseconds. */
const longestGap = 1000;

/** With these, the user leaves a text or what has taken the focus from it. */
const leavingKeys = /^(Tab|Escape|Arrow\w+)$/;

/** In these, whoever types looks for an entry, while a blank or Enter opens the list. */
const choices = 'select, [role="combobox"]';

/** Matches the key of a letter, digit or other sign. */
const sign = /^\S$/u;

const windows = 'dialog, [role="dialog"], [role="alertdialog"]';

/** Other buttons, such as those of a menu, may look for an entry by its first letters. */
const plainButton = 'button:not([role])';

/** What keys hit while the app covers the field with the focus, as during a request. */
const behindFields = `body, ${windows}`;

/** The field in which the user is typing, or the page where that is unknown, and the time of the last key. */
let typing: { field: Element; at: number } | undefined;

/** Call this when the user presses something else than a key. */
export function forgetTyping(): void {
  typing = undefined;
}

/**
 * Returns whether a key is meant for a text that a window has covered under the user's hands, as a late question does.
 * There, the next blank would press the button with the focus, and so give an answer unread.
 */
export function isStray({
  isTrusted,
  key,
  target,
  timeStamp,
  ctrlKey,
  metaKey,
}: KeyboardEvent): boolean {
  if (!isTrusted || ctrlKey || metaKey || !(target instanceof Element)) return false;
  const isInText = target.matches(':read-write');
  const isGoingOn = typing?.field.isConnected && timeStamp - typing.at < longestGap;
  const text = isGoingOn ? typing?.field : undefined;
  const window = target.closest(windows);
  const isCovered = Boolean(text && window && !window.contains(text));
  const isMeantForText = isCovered || target.matches(behindFields);
  const isInChoice = !isCovered && target.matches(choices) && sign.test(key);
  let field = isMeantForText ? text : undefined;
  if (isInText || isInChoice) field = target;
  // A button takes no signs. They are for a text behind its window, such as the next one after Tab.
  else if (!field && window && target.matches(plainButton) && sign.test(key)) field = document.body;
  // In a line, Enter sends the text. What opens then is for the next key.
  const isEnd = leavingKeys.test(key) || (key === 'Enter' && target.matches('input:read-write'));
  typing = field && !isEnd ? { field, at: timeStamp } : undefined;
  // The desk writes what is typed on its mask into the text afterwards.
  return !isInText && isCovered && typing !== undefined && !target.matches('.vq-mask');
}
