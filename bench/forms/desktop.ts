/*
 * Measures the forms of the desktop binding, whose view is a panel that renders itself into the
 * given element.
 */
import '../../src/core/styles/styles';
import type { Panel } from '../../src/desktop/toolkit/panel/panel';
import '../../src/modules/ext_FORM_COMPONENTS';
import '../../src/modules/ext_VQ_VIEW_BASE';
import { compare } from './compareForms';
import { ownForm } from './ownForm';

compare(ownForm((manager, elem) => (manager.getFormView() as unknown as Panel).render(elem)));
