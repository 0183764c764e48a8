import { type ConnectionType, container } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { ServiceState } from '../publishedState';

const labels: Record<ConnectionType, string> = {
  unknown: 'Unknown',
  ethernet: 'Ethernet',
  wifi: 'WiFi',
  '2g': 'Cell_2G',
  '3g': 'Cell_3G',
  '4g': 'Cell_4G',
  cellular: 'Cell',
  none: 'None',
};

const connectionLabel = () => labels[container.connectionType?.() ?? 'unknown'] ?? labels.unknown;

export class HybridNetworkHandler extends DeviceHandler {
  init(report: (state: ServiceState, connection: string) => void): void {
    if (!container.connectionType) logMissingPlugin('network.connectionType skipped');
    if (connectionLabel() === labels.none) report('INACTIVE', labels.none);
    container.on('online', () => report('ACTIVE', connectionLabel()));
    container.on('offline', () => report('INACTIVE', connectionLabel()));
  }
}
