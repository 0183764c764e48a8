/*
 * Splits the buttons of a dialog or window into those at the start and the others, by a given gap
 * or else by the user's preferences, and puts a filler between the two groups. Each button becomes
 * settings for the toolkit, with a look that tells a way out from the rest unless the button
 * brings its own.
 */
import type { DialogButton } from '#kit/windows/dialogButtons';
import { preferences } from '#metadata/preferences/preferences';
import '../toolkit/bars/toolbar';
import type { ButtonSettings } from '../toolkit/buttons/button';
import type { PanelSettings } from '../toolkit/panel/panelTypes';

const isWayOut = ({ itemId }: DialogButton): boolean =>
  itemId === 'dialogBtnCancel' || itemId === 'dialogBtnNo';

const isAtStart = (button: DialogButton): boolean =>
  (isWayOut(button) ? preferences.getNegativeBtnAlign() : preferences.getPostiveBtnAlign()) ===
  'LEFT';

interface BarButton extends DialogButton {
  style?: string;
}

function toolkitButton(button: BarButton): ButtonSettings {
  const { itemId, cssClass = '', label: text, tip, style, press } = button;
  const look = isWayOut(button) ? 'portal_neg_btn' : 'portal_pos_btn';
  // A class that contains "portal_" stands alone, without the default look.
  const cls = cssClass.includes('portal_') ? cssClass : `${look} ${cssClass}`;
  return { itemId, cls, text, tip, style, handler: (_button, event) => press(event?.isTrusted) };
}

/**
 * Makes the bar at the foot. The buttons before a gap stand at its start, or else those that the user's preferences
 * put there.
 */
export function buttonBar(
  buttons: BarButton[],
  gap = -1,
): Pick<PanelSettings, 'buttons' | 'buttonAlign'> {
  const atStart = gap < 0 ? buttons.filter(isAtStart) : buttons.slice(0, gap);
  // A gap of 0 ends here too, since the slice is empty. The bar then has neither filler nor
  // alignment.
  if (atStart.length === 0) return { buttons: buttons.map(toolkitButton) };
  const others = buttons.filter((button) => !atStart.includes(button));
  const filler = { xtype: 'filler' };
  return {
    buttons: [...atStart.map(toolkitButton), filler, ...others.map(toolkitButton)],
    buttonAlign: 'start',
  };
}
