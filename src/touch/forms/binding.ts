/*
 * Gives the shared form fields the touch page's way of showing a loading sign, following the back
 * key, choosing media, listing lookups and covering the page with a message. Importing it is
 * enough, since the call to setFieldBinding runs at load. Members that open something return the
 * function that ends it, which the caller has to keep.
 */
import { vq } from '#core/root';
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import { setFieldBinding } from '#kit/fields/binding';
import '../page/loading/loadingSign';
import { enterAddress, HashManager, leaveAddress, onceFollowed } from '../routing/router';
import type { Portlet } from '../widgets/portlet/portlet';
import { exportedList } from '../widgets/tools/standingRequest';
import { FullPage } from '../windows/page/page';
import { chooseMedia } from './chooseMedia';
import { showLookup } from './showLookup';

declare global {
  interface VqComponentProperties {
    DATEFIELD?: { jqm_datePicker_mode?: string };
  }
}

setFieldBinding({
  startLoading(text) {
    preLoadEvent.detail.text = text;
    window.dispatchEvent(preLoadEvent);
    return () => window.dispatchEvent(postLoadEvent);
  },
  closeOnBack(id, close) {
    enterAddress({ id, close });
    // The browser first has to return from the entry to which the back key has led.
    return () => onceFollowed(() => leaveAddress(id));
  },
  chooseMedia,
  appendsFiles: () => vq.componentproperties?.MEDIA?.appendToList === true,
  get usesNativeDates() {
    return vq.componentproperties?.DATEFIELD?.jqm_datePicker_mode === 'native';
  },
  showLookup,
  exportedList: (frame) => exportedList(frame as Portlet),
  showContainer(message, pageId, onBackKey) {
    const page = new FullPage({ pageId, message });
    const { addressId } = page;
    page.show();
    // The key belongs to this page only while its own addressId is the POPUP_ID of the address.
    // With another popup's id there, onBackKey is not called and the listener returns false.
    const stopListening = letWindowsTakeBackKey(() => {
      const isOnTop = HashManager.getHashData().POPUP_ID === addressId;
      if (isOnTop) onceFollowed(onBackKey);
      return isOnTop;
    });
    return () => {
      stopListening();
      page.close();
    };
  },
});
