/*
 * Takes the push token from the phone's data, and later tokens and opened notifications from
 * document events. The hybrid part instead keeps actions by name and runs one when it is asked
 * for.
 */
import type { Container, Hybrid, Ok } from '../container';
import { answerWith } from './phoneData';

/** A push message arrives as a document event with the value in `data`. */
const onDocument = <T>(event: string, ok: Ok<T>) =>
  document.addEventListener(event, (arrived) => ok((arrived as Event & { data: T }).data));

export const push: NonNullable<Container['push']> = {
  requestPermission() {},
  getToken(ok, fail) {
    answerWith('pushToken', ok, fail);
  },
  onTokenRefresh(ok) {
    onDocument('pushtoken', ok);
  },
  onNotificationOpen(ok) {
    onDocument('notificationopen', ok);
  },
};

export const pushInit: Hybrid['pushInit'] = () => {
  const actions = new Map<string, (...given: never[]) => void>();
  return {
    on(name, run) {
      // A second action of the same name replaces the first.
      actions.set(name, run);
    },
    actionPerformAfterLogin(name, result) {
      // A name without an action is ignored.
      actions.get(name)?.(result as never);
    },
  };
};
