import { asUsersStep } from '#core/events/latestStep';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { container, type Hybrid } from '../../container/container';
import { logMissingPlugin } from '../deviceHandler';

declare global {
  interface VqRoot {
    /** Runs the actions of notifications. If there are none, it is a function that does nothing. */
    push?: ReturnType<Hybrid['pushInit']> | (() => void);
    registerPushActions: typeof registerPushActions;
  }
}

/** A button on the notifications of a category. */
export interface PushAction {
  /** Android only. */
  icon: string;
  title: string;
  callbackName?: string;
  callback?: (...given: never[]) => void;
}

/** iOS supports only buttons with these names on a notification. */
const iosButtons = ['yes', 'no', 'maybe'];

const androidAction = ({ icon, title, callbackName }: PushAction) => ({
  icon,
  title,
  callback: callbackName || '',
});

const iosCategory = (actions: PushAction[]) =>
  Object.fromEntries(
    actions
      .slice(0, iosButtons.length)
      .map(({ title, callbackName }, position) => [
        iosButtons[position],
        { title, callback: callbackName || '', foreground: true, destructive: false },
      ]),
  );

/** Declares the buttons on notifications for each category, and what a tap on them runs. */
export function registerPushActions(categories?: Record<string, PushAction[]>): void {
  const { hybrid } = container;
  if (!hybrid) {
    logMissingPlugin('registerPushActions skipped');
    return;
  }
  const push = hybrid.pushInit();
  vq.push = push;
  if (isEmpty(categories)) return;
  const entries = Object.entries(categories);
  for (const { callback, callbackName } of entries.flatMap(([, actions]) => actions)) {
    if (callback && callbackName) push.on(callbackName, asUsersStep(callback));
  }
  const forEachCategory = <Buttons>(describe: (actions: PushAction[]) => Buttons) =>
    Object.fromEntries(entries.map(([id, actions]) => [id, describe(actions)]));
  hybrid.setPushAction({
    android: forEachCategory((actions) => actions.map(androidAction)),
    ios: { categories: forEachCategory(iosCategory) },
  });
}

vq.registerPushActions = registerPushActions;
