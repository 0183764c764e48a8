import { joinAddress } from '#core/paths/join';
import { ownGlobal } from '#core/values/ownGlobal';
import { container } from '../container/container';
import { getLocation } from '../settings/serverAddress';
import { getDomainUrl } from '../settings/settings';

declare global {
  /** A page sets this function. It runs once the user has entered the server's address. */
  var loadLoginPage: (() => void) | undefined;
}

const nothing = () => {};

/** Shows a message of the phone with one or two buttons. Dismissing it counts as the second one. */
export function showAlert(
  message?: string,
  title?: string,
  firstButton?: string,
  firstHandler: () => void = nothing,
  secondButton?: string,
  secondHandler: () => void = nothing,
): void {
  const buttons = [firstButton || 'ok'];
  if (secondButton) buttons.push(secondButton);
  const answered = (button: number) => (button === 1 ? firstHandler() : secondHandler());
  container.dialogs?.confirm(message || '', answered, title || 'Varnel Technology', buttons);
}

/**
 * Phones capitalise the first letter of a text, and add a blank after a word that they have
 * suggested.
 */
const withoutSlips = (text: string): string =>
  text.trim().replace(/^https?:/i, (scheme) => scheme.toLowerCase());

/** All requests are sent to this address, so it must be that of a server, without anything else. */
function isServerAddress(text: string): boolean {
  const address = getLocation(text);
  if (!address || /\s/.test(text)) return false;
  return /^\/?$/.test(address.pathname + address.search + address.hash);
}

/** Asks for the server's address until the user enters a valid one. */
export function promptServerDetails(): void {
  container.dialogs?.prompt(
    'Please enter the server url\n(eg.:http or https://ipaddress:port)',
    (button, text) => {
      // Whoever dismisses the question keeps the server.
      if (button === 0 && getDomainUrl()) return;
      const address = withoutSlips(text);
      if (!isServerAddress(address)) {
        promptServerDetails();
        return;
      }
      localStorage.setItem('appUrl', joinAddress(address, 'fulfilment/'));
      localStorage.setItem('appServer', address);
      ownGlobal('loadLoginPage')?.();
    },
    'Server Details',
    ['Ok'],
    localStorage.getItem('appServer') ?? '',
  );
}

Object.assign(globalThis, { promptServerDetails, showAlert });
