/*
 * Offers bar code scanning through a facade and publishes it as vq.env.scanner. Reports of the
 * state come in through stateChanged, and getState returns the latest one.
 */
import { vq } from '#core/root';
import { callbackFor, type Outcome } from '../callbacks';
import { createFacade } from '../facade';
import type { ServiceState } from '../publishedState';

declare global {
  interface VqEnv {
    scanner: typeof scanner;
  }
}

interface ScannerOperations {
  scanBarCode(callback?: Outcome, scope?: unknown): void;
}

let state: ServiceState = 'INACTIVE';

function stateChanged(reported: ServiceState): void {
  state = reported;
}

/** Reads a bar code with the camera. */
export const scanner = {
  ...createFacade<ScannerOperations>(
    'scanner',
    {
      scanBarCode: {
        // Without a scope, the callback runs with the facade itself as its this.
        pass: (callback, scope): unknown[] => [callbackFor(callback, scope ?? scanner)],
        // The caller gets an answer here too, false with an empty object.
        skipped(callback, scope) {
          callbackFor(callback, scope ?? scanner)(false, {});
        },
      },
    },
    stateChanged,
  ),
  stateChanged,
  getState: () => state,
};

vq.env.scanner = scanner;
