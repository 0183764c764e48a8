import { encode } from '#core/values/encoding';
import type { GridModel } from './recording';

/**
 * Remembers the changes that a save is about to send. The returned function removes them from the model once they are
 * stored, except for rows that the user has changed again.
 */
export function rememberSent(model: GridModel, changes = model): () => void {
  const sent = Object.entries(changes).map(([rowId, entry]) => [rowId, encode(entry)] as const);
  return () => {
    for (const [rowId, text] of sent) {
      if (model[rowId] && encode(model[rowId]) === text) delete model[rowId];
    }
  };
}

/** Empties the object itself, since a grid may still write into it. */
export function clearModel(model: GridModel): void {
  for (const rowId of Object.keys(model)) delete model[rowId];
}
