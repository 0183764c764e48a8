import { showErrorDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import type { VRB } from '#core/texts/resourceBundle';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { launchState } from '#kit/layouts/launchState';
import { removeFavourite } from '#kit/views/apps';
import type { Container } from '../../toolkit/base/container';
import { animate } from '../../toolkit/effects/animate';
import type { Panel } from '../../toolkit/panel/panel';
import type { AppIcon } from './appIcon';

declare global {
  interface VqAppContainerUtil {
    appCloseHandler?: typeof appCloseHandler;
    attachAppConfigurations?: typeof attachAppConfigurations;
    showErrorWin?: typeof showErrorWin;
  }
}

const leavingTime = 0.5;

/** Removes a favourite app from its container when the server has removed it. */
export function appCloseHandler(this: AppIcon, event: Event): void {
  // Otherwise the click would also launch the app.
  event.stopPropagation();
  const strip = this.findOwner('buttonscrollpanel');
  const view = this.findOwner(({ itemId }) => itemId === 'APP_VIEW_PANEL');
  const { widgetId } = (view ?? {}) as { widgetId?: string };
  if (!strip || !widgetId) return;
  const hadFocus = this.element.contains(document.activeElement);
  const uncover = () => strip.unmask();
  strip.mask(frameworkText('LBL_SYNC_APPS', 'Saving your apps'));

  const leave = () => {
    const { owner } = this;
    const position = owner?.items.indexOf(this) ?? 0;
    owner?.remove(this);
    strip.doLayout();
    uncover();
    // The next app has the focus now, and a second press would remove it, too.
    dropSecondTap();
    if (hadFocus) focusNear(owner, position);
  };
  removeFavourite(
    String(this.itemId),
    widgetId,
    this.whileAlive(() => {
      const effect = { duration: leavingTime, easing: 'easeOut', anchor: 'b', callback: leave };
      animate(this.element, 'ghost', effect);
    }),
    {
      refuse: this.whileAlive(() => {
        uncover();
        showErrorWin();
      }),
      fail: uncover,
    },
  );
}

/** Moves the focus to the next app or, without any, to the tool that adds some. */
function focusNear(strip: Container | undefined, position: number): void {
  const next = strip?.items[position] ?? strip?.items.at(-1);
  const region = strip?.findOwner((owner) => owner.region === 'south') as Panel | undefined;
  if (next) next.focus();
  else region?.tool('plus')?.element.focus();
}

/** Lets the user launch and remove a favourite app by its icon. */
export function attachAppConfigurations(icon: AppIcon): void {
  Object.assign(icon, {
    mark: 'remove',
    handler: icon.open,
    removeHandler: appCloseHandler,
  });
  icon.update();
}

/** Shows the user that the apps could not be changed. */
export function showErrorWin(bundle: ReturnType<typeof VRB.getFWBundle> = {}): void {
  const title = bundle.LBL_ERROR || frameworkText('LBL_ERROR', 'Error');
  const usual = frameworkText('LBL_APP_ERR_MSG', 'The apps could not be changed.');
  showErrorDialog(title, bundle.LBL_APP_ERR_MSG || usual);
}

Object.assign(launchState, { appCloseHandler, attachAppConfigurations, showErrorWin });
