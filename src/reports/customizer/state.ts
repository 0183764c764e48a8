import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { type ColumnSettings, type CustomizerState, stateKeyOf } from '#kit/charts/customizerState';
import type { ToolConfiguration } from '#workspace/contract/widgetFrame';
import { baseIdOf } from './configuration';

const state: Record<string, CustomizerState | ''> = {};

/** Replaces the earlier settings, so a column without a row is removed from them. */
export function keepSettings(baseId: string, columns: ColumnSettings[]): void {
  const entries = Object.fromEntries(columns.map((column) => [column.ID, column]));
  state[stateKeyOf(baseId)] = { ...entries, isStateSaved: true };
}

export function forgetSettings(baseId: string): void {
  state[stateKeyOf(baseId)] = '';
}

/** Returns whether the panel still has to be built, and remembers that it exists from now on. */
function claimPanel(config: ToolConfiguration): boolean {
  const key = stateKeyOf(baseIdOf(config));
  if (state[key]) return false;
  state[key] = { isStateSaved: false };
  return true;
}

vq.env.customizer = { state };
VGH.registerHandler('afterCustomizerLoad', claimPanel);
