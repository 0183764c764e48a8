/** Recognises the web view by its user agent. */
const says = (pattern: RegExp) => pattern.test(globalThis.navigator?.userAgent ?? '');

export const isIE = (): boolean => says(/MSIE |Trident\//);
export const isIE6 = (): boolean => says(/MSIE 6\./);
export const isOpera = (): boolean => says(/Opera|OPR\//);
export const isFireFox = (): boolean => says(/Firefox\/|FxiOS\//);
/** The names of browsers based on Chrome also contain "Chrome", followed by their own name. */
export const isChrome = (): boolean => says(/Chrome\/|CriOS\//) && !says(/OPR\/|Edg\//);
/** Recognises an app's web view on iOS, since only the browser there also names Safari. */
export const isNativeIOS = (): boolean => says(/iPhone|iPad|iPod/) && !says(/Safari\//);
