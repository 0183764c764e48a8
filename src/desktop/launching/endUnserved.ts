import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { currentLaunch } from './currentLaunch';

const reasons = {
  widget: () =>
    frameworkText('MSG_SERVICE_WITHOUT_WIDGET', 'The widget for this is closed. Open it first.'),
  record: () =>
    frameworkText(
      'MSG_SERVICE_WITHOUT_RECORD',
      'The record for this is not on the page that the list shows.',
    ),
};

/** Ends the launch, since something is missing that it needs. If the user has asked for a service, they read why. */
export function endUnserved(missing: keyof typeof reasons, serviceId?: string): void {
  currentLaunch().destroy();
  if (!serviceId) return;
  const title = frameworkText('LBL_MESSAGE', 'Message');
  showDialog({ dialogType: 'MESSAGE', title, message: reasons[missing]() });
}
