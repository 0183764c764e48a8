import { dropPresses } from '../events/presses';
import './unreadAnswers.css';

/** The styles keep the pointer from the buttons of a dialog until the user can have read it. Here, the keys wait as long. */
dropPresses(({ type, isTrusted, target, detail }) => {
  if (type !== 'keydown' || !isTrusted || detail === 0 || !(target instanceof Element))
    return false;
  const animations = target.getAnimations() as CSSAnimation[];
  return animations.some(({ animationName }) => animationName === 'unread-answer');
});
