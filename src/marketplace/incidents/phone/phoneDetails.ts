import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { widgets } from '#workspace/widgets/widgets';
import { followSelection, keepIncident } from '../selection/selection';
import { showIncident } from '../workspace/showIncident';
import { widgetIds } from '../workspace/widgetIds';
import { incidentOfStep } from './detailsStep';
import { hideGuide } from './guide';
import './phoneDetails.css';
import { areDetailsShown, showList, updateSides } from './sides';
import { clearSwipe } from './swipeMarks';
import { followSwipes } from './swipes';

const backIcon = '.vq-app__header-container > .vq-app__icon';

/** Shows the list again, and drops the incident or page that a swipe is still loading. */
function leaveDetails(): void {
  clearSwipe();
  keepIncident();
  showList();
}

/** Follows the browser's steps between the list and an incident. The address tells a step to another screen. */
function followSteps(listAddress: string): void {
  if (location.href !== listAddress) return;
  const INCIDENT_ID = incidentOfStep();
  if (INCIDENT_ID) {
    if (!areDetailsShown()) void showIncident({ INCIDENT_ID });
  } else leaveDetails();
}

/** Opening a tab first gives the container that tab's title, so this also runs afterwards. */
export function nameIncident(): void {
  const { INCIDENT_ID, MESSAGE } = vq.zav.SELECTED_INCIDENT ?? {};
  if (!INCIDENT_ID) return;
  widgets.getWidget(widgetIds.phoneDetails)?.setTitle(`${INCIDENT_ID} - ${htmlDecode(MESSAGE)}`);
}

/** Lets the user swipe from incident to incident in the container of the details, and go back to the list. */
export function startPhoneDetails(this: WidgetApp & { elem: HTMLElement }): void {
  const { elem } = this;
  updateSides();
  followSelection('actions', this, nameIncident);
  followSwipes(elem);
  this.own(hideGuide);
  const { href } = location;
  listen(this, window, 'popstate', () => followSteps(href));
  listen(this, elem, 'click', backIcon, leaveDetails);
  listen(this, elem, 'keydown', backIcon, ({ key }) => {
    if (key === 'Enter') leaveDetails();
  });
}

/** A script of the server may have remembered an incident, which opens again if the user has been on its other tab. */
export function openRemembered(): void {
  const { _ROW_ID } = vq.zav;
  if (_ROW_ID && $('.INCIDENT_APP_2_tabItem').hasClass('visited')) triggerRowClick(String(_ROW_ID));
}

/** By the time that a widget inside the frame starts, the frame has drawn its icon. */
export function nameBackIcon(): void {
  $(`[data-widgetid="${widgetIds.phoneDetails}"]`)
    .find(backIcon)
    .attr({ role: 'button', tabindex: 0, 'aria-label': frameworkText('LBL_BACK', 'Back') });
}
