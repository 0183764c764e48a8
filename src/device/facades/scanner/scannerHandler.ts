/*
 * Scans through container.scanner and turns its two callbacks into one that takes a success flag
 * and a value: a result arrives as (true, result), a failure as (false, error).
 */
import { container } from '../../container/container';
import type { Outcome } from '../callbacks';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { ServiceState } from '../publishedState';

export class HybridScannerHandler extends DeviceHandler {
  init(report: (state: ServiceState) => void): void {
    report(container.scanner ? 'ACTIVE' : 'INACTIVE');
  }

  scanBarCode(callback: Outcome): void {
    // This is checked again at each scan, because the state that init reported can be out of date.
    if (!container.scanner) {
      logMissingPlugin('scanBarCode failed');
      callback(false, 'Error message');
      return;
    }
    container.scanner.scan(
      (result) => callback(true, result),
      (error) => callback(false, error),
    );
  }
}
