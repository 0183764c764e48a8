import { builtFile } from './builtScripts';
import { loadLimit } from './loadLimit';

export const isOfThisOrigin = (fullAddress: string): boolean =>
  fullAddress.startsWith(`${location.origin}/`);

/**
 * The scripts of this origin run in the order in which they were requested. Others do not delay
 * anything.
 */
export function scriptElement(address: string): HTMLScriptElement {
  const script = document.createElement('script');
  script.src = address;
  const ownFile = builtFile(script.src);
  if (ownFile) {
    script.src = ownFile;
    script.type = 'module';
  }
  script.async = !isOfThisOrigin(script.src);
  return script;
}

export function styleSheetElement(address: string): HTMLLinkElement {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.type = 'text/css';
  link.href = address;
  return link;
}

/** Adds the file to the page. The callback gets whether it has loaded in time. */
export function addToPage(
  element: HTMLScriptElement | HTMLLinkElement,
  done: (isLoaded: boolean) => void = () => {},
  parent: HTMLElement = document.head,
): void {
  const end = (isLoaded: boolean) => {
    clearTimeout(timer);
    element.onload = element.onerror = null;
    done(isLoaded);
  };
  const timer = setTimeout(end, loadLimit, false);
  element.onload = () => end(true);
  element.onerror = () => end(false);
  parent.append(element);
}
