import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { serviceStore } from '../../serviceStore';

/** Shows the service agreement, whose markup the window cleans. */
export function openAgreement(owner: Owner): void {
  const window = new vq.Window({
    title: 'Service agreement',
    items: htmlDecode(serviceStore.sla_document),
    buttons: [{ text: frameworkText('LBL_CLOSE', 'Close') }],
  });
  window.show();
  owner.own(() => window.close());
}
