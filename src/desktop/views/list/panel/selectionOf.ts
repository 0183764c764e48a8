/*
 * Maps a type name to the selection model of a grid, and publishes the model classes under dotted
 * names. `selectionOf` makes a new model at each call, so two callers never share one. It doesn't
 * return a `RadioSelection`, which is only published here.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { CellSelection } from '../../../toolkit/grid/cellSelection';
import { CheckSelection } from '../../../toolkit/grid/checkSelection';
import type { GridSelection } from '../../../toolkit/grid/gridTypes';
import { RadioSelection } from '../../../toolkit/grid/radioSelection';
import { RowSelection } from '../../../toolkit/grid/rowSelection';

/** Returns the selection model for a type. Without a type, the user can select nothing. */
export function selectionOf(type: string): GridSelection {
  if (type === 'ROW_MULTIPLE') {
    return new CheckSelection({
      selectAllWarningText: frameworkText('LBL_SELECT_ALL_WARNING') || undefined,
    });
  }
  if (type === 'CELL_SINGLE') return new CellSelection({ singleSelect: true });
  const selection = new RowSelection({ singleSelect: true });
  // Any other type that gets this far, be it empty or unknown, still yields a row model, but a
  // locked one.
  if (type !== 'ROW_SINGLE') selection.lock();
  return selection;
}

publish('varnel.grid.RowSelectionModel', RowSelection);
publish('varnel.grid.CheckboxSelectionModel', CheckSelection);
publish('varnel.grid.CellSelectionModel', CellSelection);
publish('vq.ux.RadioSelectionModel', RadioSelection);
