import { needs } from '#core/needs';
import { joinAddress } from '#core/paths/join';
import { container } from '#device/container/container';
import { leaveApp } from '#device/facades/browser/leaveApp';

/** The server draws the page. The phone prints it from its address. */
export function printIncident(incidentId: string): void {
  const path = `print.jsp?incidentId=${encodeURIComponent(incidentId)}`;
  const address = joinAddress(needs.domainUrl, path);
  if (needs.isHybrid && container.printPage) {
    container.printPage(address, 'Zav - Incident Details');
  } else leaveApp(address, 'width=800,height=600');
}
