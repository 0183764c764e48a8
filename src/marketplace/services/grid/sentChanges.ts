import { encode } from '#core/values/encoding';
import type { GridModel } from './recording';

/**
 * Remembers the changes that a save is about to send. Once they are stored, the returned function takes
 * them out of the model, except what the user has changed again since.
 */
export function rememberSent(model: GridModel, changes = model): () => void {
  const sent = Object.entries(changes).map(([rowId, entry]) => [rowId, encode(entry)] as const);
  return () => {
    for (const [rowId, text] of sent) {
      if (model[rowId] && encode(model[rowId]) === text) delete model[rowId];
    }
  };
}

/** Empties the model itself, since a grid may still write into it. */
export function clearModel(model: GridModel): void {
  for (const rowId of Object.keys(model)) delete model[rowId];
}
