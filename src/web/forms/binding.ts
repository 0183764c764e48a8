import { setFieldBinding } from '#kit/fields/binding';
import { showContainer } from './containerWindow';
import { showLookup } from './lookupWindow';

setFieldBinding({
  // The back key of a web page leads to the earlier address, whatever lies above the page.
  closeOnBack: () => () => {},
  chooseMedia: () => false,
  appendsFiles: () => false,
  showLookup,
  showContainer,
  labelMarks: {
    conditional: 'wux-conditional-mark conditional-mandatory',
    optional: 'non_mandatory',
  },
  marksTextControls: true,
});
