import { pressesButton } from '../events/keyNumbers';
import { dropPresses } from '../events/presses';
import './unreadAnswers.css';

/** The styles keep the pointer from the buttons of a dialog until the user can have read it. Here, the keys wait as long. */
dropPresses((press) => {
  if (!(press instanceof KeyboardEvent) || press.type !== 'keydown') return false;
  if (!press.isTrusted || !pressesButton(press) || !(press.target instanceof Element)) return false;
  const animations = press.target.getAnimations() as CSSAnimation[];
  return animations.some(({ animationName }) => animationName === 'unread-answer');
});
