import { sessionManager } from '#kit/session/sessionTimer';

const signsOfLife = ['ajaxStart', 'ajaxComplete', 'touchstart', 'keydown', 'click'];

/** From this call on, an idle user is asked whether to stay signed in. */
export function watchSession(): void {
  for (const event of signsOfLife) {
    document.addEventListener(event, sessionManager.startSessionTimer, {
      capture: true,
      passive: true,
    });
  }
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) sessionManager.checkClock();
  });
  addEventListener('storage', sessionManager.hearOtherWindows);
  sessionManager.startSessionTimer();
}
