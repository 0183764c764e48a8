import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { widgets } from '#workspace/widgets/widgets';
import { followSelection, keepIncident } from '../selection/selection';
import { widgetIds } from '../workspace/widgetIds';
import { hideGuide } from './guide';
import './phoneDetails.css';
import { placeSides, showList } from './sides';
import { clearSwipe } from './swipeMarks';
import { followSwipes } from './swipes';

const backIcon = '.vq-app__header-container > .vq-app__icon';

/** Shows the list again. The incident or page that a swipe has asked for comes too late. */
function leaveDetails(): void {
  clearSwipe();
  keepIncident();
  showList();
}

/** Each tab that opens gives the container its own title first, so this runs after it, too. */
export function nameIncident(): void {
  const { INCIDENT_ID, MESSAGE } = vq.zav.SELECTED_INCIDENT ?? {};
  if (!INCIDENT_ID) return;
  widgets.getWidget(widgetIds.phoneDetails)?.setTitle(`${INCIDENT_ID} - ${htmlDecode(MESSAGE)}`);
}

/** Lets the container of the details lead from incident to incident, and back to their list. */
export function startPhoneDetails(this: WidgetApp & { elem: HTMLElement }): void {
  const { elem } = this;
  placeSides();
  followSelection('actions', this, nameIncident);
  followSwipes(elem);
  this.own(hideGuide);
  $(elem)
    .on('click', backIcon, leaveDetails)
    .on('keydown', backIcon, ({ key }) => {
      if (key === 'Enter') leaveDetails();
    });
}

/** The frame has drawn its icon by the time when a widget inside it is there. */
export function nameBackIcon(): void {
  $(`[data-widgetid="${widgetIds.phoneDetails}"]`)
    .find(backIcon)
    .attr({ role: 'button', tabindex: 0, 'aria-label': frameworkText('LBL_BACK', 'Back') });
}
