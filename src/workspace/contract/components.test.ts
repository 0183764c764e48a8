import { expect, expectTypeOf, it } from 'vitest';
import type { Dialog } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import type { ViewMetadata } from '../widgets/viewRecords';

/** The compiler checks these lines. They never run. */
function _refusedByTheCompiler(view: ViewMetadata): unknown[] {
  // @ts-expect-error A date is no frame.
  VLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, Date);
  // @ts-expect-error The criteria are misspelt.
  VLCR.createInstance({ COMP_TYPE: 'PORTLT' }, 5).nothing();
  // @ts-expect-error A frame is not built from a number.
  VLCR.createInstance({ COMP_TYPE: 'PORTLET' }, 5);
  // @ts-expect-error A window has no such operation.
  VLCR.createInstance({ COMP_TYPE: 'MODAL_WINDOW' }, {})?.nothing();
  return [
    // @ts-expect-error The key is misspelt.
    view.FLD_SELECTON_TYPE === 'Y',
    // @ts-expect-error A selection type is no flag.
    view.FLD_SELECTION_TYPE === 'Y',
  ];
}

it('builds the class of the criteria, with the type that the contract gives it', () => {
  const criteria = { COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' } as const;
  class Box implements Dialog {
    show() {}
    close() {}
  }
  VLCR.registerCmp(criteria, Box);
  const dialog = VLCR.createInstance(criteria, { title: '', message: '', dialogType: 'ERROR' });
  expectTypeOf(dialog).toEqualTypeOf<Dialog | null>();
  expect(dialog).toBeInstanceOf(Box);
});
