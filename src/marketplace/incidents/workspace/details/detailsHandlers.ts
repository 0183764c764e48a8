import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { fillPanel } from '../../../common/forms/fillPanel';
import { isPhone } from '../../../common/screens/isPhone';
import { userDetails } from '../../../common/session/userDetails';
import { nameBackIcon, openRemembered } from '../../phone/phoneDetails';
import { followSelection } from '../../selection/selection';
import { widgetIds } from '../widgetIds';
import { detailsTemplate } from './detailsTemplate';

/** The help desk opens incidents from a list of its own, so the details get the whole width. */
function widenDetails(elem: HTMLElement): void {
  const columns = $(elem).closest('[item_id="TWO-COLUMN"]').children();
  columns.filter('[data-block-id="left"]').hide();
  columns
    .filter('[data-block-id="right"]')
    .removeClass('col-sm-8 col-md-8 col-lg-8')
    .addClass('col-sm-12 col-md-12 col-lg-12');
}

/** Shows the selected incident above the actions, once the form for them is drawn. */
function showDetails(this: WidgetApp & { elem: HTMLElement }, form: FormManager): void {
  if (userDetails.isHelpDesk()) widenDetails(this.elem);
  followSelection('actions', form, (incident) => {
    void fillPanel(form, 'INCIDENT_DETAILS', detailsTemplate(incident), incident);
  });
  if (!isPhone()) return;
  nameBackIcon();
  openRemembered();
}

VWEH.registerHandler(widgetIds.details, VWEC.FORM_INITIALIZE, showDetails);
