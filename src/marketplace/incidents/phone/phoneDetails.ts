import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { widgets } from '#workspace/widgets/widgets';
import type { IncidentRecord } from '../incidentRecord';
import { followSelection } from '../selection/selection';
import { widgetIds } from '../workspace/widgetIds';
import './phoneDetails.css';
import { placeSides, showList } from './sides';
import { clearSwipe } from './swipeMarks';
import { followSwipes } from './swipes';

const backIcon = '.vq-app__header-container > .vq-app__icon';

function goBack(): void {
  clearSwipe();
  showList();
}

function nameIncident({ INCIDENT_ID, MESSAGE }: IncidentRecord): void {
  if (INCIDENT_ID) {
    widgets.getWidget(widgetIds.phoneDetails)?.setTitle(`${INCIDENT_ID} - ${MESSAGE ?? ''}`);
  }
}

/** Lets the container of the details lead from incident to incident, and back to their list. */
export function startPhoneDetails(this: WidgetApp & { elem: HTMLElement }): void {
  const { elem } = this;
  placeSides();
  followSelection('actions', this, nameIncident);
  followSwipes(elem);
  $(elem)
    .on('click', backIcon, goBack)
    .on('keydown', backIcon, ({ key }) => {
      if (key === 'Enter') goBack();
    });
}

/** The frame has drawn its icon by the time when a widget inside it is there. */
export function nameBackIcon(): void {
  $(`[data-widgetid="${widgetIds.phoneDetails}"]`)
    .find(backIcon)
    .attr({ role: 'button', tabindex: 0, 'aria-label': frameworkText('LBL_BACK', 'Back') });
}
