import { vq } from '#core/root';
import { setFieldBinding } from '#kit/fields/binding';
import '../session/loadMask';
import { showContainer } from './containerWindow';
import { showLookup } from './lookupWindow';

setFieldBinding({
  startLoading: () => vq.LoadMask?.show(),
  endLoading: () => vq.LoadMask?.hide(),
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
});
