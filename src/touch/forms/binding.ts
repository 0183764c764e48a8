import { setFieldBinding } from '#kit/fields/binding';
import '../page/loading/loadingSign';
import { FullPage } from '../windows/page/page';

setFieldBinding({
  startLoading(text) {
    preLoadEvent.detail.text = text;
    window.dispatchEvent(preLoadEvent);
  },
  endLoading: () => window.dispatchEvent(postLoadEvent),
  showContainer(message, pageId) {
    const page = new FullPage({ pageId, message });
    page.show();
    return () => page.close();
  },
});
