import { setFieldBinding } from '#kit/fields/binding';

setFieldBinding({
  startLoading() {},
  endLoading() {},
  closeOnBack: () => () => {},
  chooseMedia: () => false,
  appendsFiles: () => false,
  showLookup: () => () => {},
  showContainer: () => () => {},
});
