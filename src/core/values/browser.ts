/** Recognises the web view by its user agent. */
const says = (pattern: RegExp) => pattern.test(globalThis.navigator?.userAgent ?? '');

export const isIE = (): boolean => says(/MSIE |Trident\//);
export const isIE6 = (): boolean => says(/MSIE 6\./);
export const isOpera = (): boolean => says(/Opera|OPR\//);
export const isFireFox = (): boolean => says(/Firefox\/|FxiOS\//);
/** Browsers built on Chrome name it too, and then themselves. */
export const isChrome = (): boolean => says(/Chrome\/|CriOS\//) && !says(/OPR\/|Edg\//);
/** Recognises an app's web view on iOS; the browser there names Safari as well. */
export const isNativeIOS = (): boolean => says(/iPhone|iPad|iPod/) && !says(/Safari\//);
