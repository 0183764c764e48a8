import { setFieldBinding } from '#kit/fields/binding';
import '../page/loading/loadingSign';

setFieldBinding({
  startLoading(text) {
    preLoadEvent.detail.text = text;
    window.dispatchEvent(preLoadEvent);
  },
  endLoading: () => window.dispatchEvent(postLoadEvent),
});
