/*
 * Has the native container check the server's certificate before a login and turns the result into
 * document events. Each attempt registers one listener per outcome, and both hang on the shared
 * abort controller. A good certificate runs the login, a bad one shows an alert and ends the
 * attempt. A missing connection raises no event and is handled in the error callback.
 */
import { loadLimit, NoAnswer } from '#core/startup/loadLimit';
import { answerOf } from '../container/answerOf';
import { container, type Ok } from '../container/container';
import { showAlert } from '../lifeCycle/nativeDialogs';
import { logToFile } from '../logFile/logFile';
import { getCertficateFingerprint, getDomainUrl } from '../settings/settings';
import { endAttempt } from './loginForm';

declare global {
  interface DocumentEventMap {
    SSLSecureEvent: CustomEvent<ValidationResult>;
    SSLInSecureEvent: CustomEvent<ValidationResult>;
  }
}

type ValidationEvent = 'SSLSecureEvent' | 'SSLInSecureEvent';

interface ValidationResult {
  message: string;
  time: Date;
}

let waiting = new AbortController();

/**
 * Lets the phone check the server's certificate. The login continues only if it is the expected
 * one.
 */
export function validateServer(login: () => void): void {
  // Removes the listeners of an earlier attempt, otherwise one event would also run that attempt's
  // login.
  waiting.abort();
  waiting = new AbortController();
  const { signal } = waiting;
  const hear = (event: ValidationEvent, run: (message: string) => void) => {
    const answered = ({ detail }: CustomEvent<ValidationResult>) => {
      // The first event removes both listeners, so an attempt runs at most one outcome.
      waiting.abort();
      run(detail.message);
    };
    document.addEventListener(event, answered, { signal });
  };
  hear('SSLSecureEvent', login);
  hear('SSLInSecureEvent', (message) => {
    showAlert(message);
    endAttempt();
  });
  const [fingerprint = ''] = getCertficateFingerprint();
  // Writes the fingerprint as upper-case pairs, so "ab12cd" becomes "AB 12 CD".
  const pairs = fingerprint.toUpperCase().match(/../g)?.join(' ') ?? '';
  const { hybrid } = container;
  if (!hybrid) {
    // The listeners must be registered by now, because the event is dispatched synchronously
    // within this call.
    errorCallback('CONNECTION_NOT_SECURE');
    return;
  }
  const ask = (ok: Ok<string>, refuse: Ok<string>) =>
    hybrid.validateServer(ok, refuse, getDomainUrl(), pairs);
  answerOf(ask, loadLimit).then(successCallback, (problem) =>
    errorCallback(problem instanceof NoAnswer ? 'CONNECTION_FAILED' : problem),
  );
}

export function successCallback(_message?: string): void {
  logToFile('', 'SECURITY_OK', ['SSL Validation Successfull']);
  tell('SSLSecureEvent', 'Connection is Secure');
}

export function errorCallback(message: string): void {
  if (message === 'CONNECTION_NOT_SECURE') {
    logToFile('', 'SECURITY_ERROR', ['SSL Validation Failed']);
    tell('SSLInSecureEvent', 'Connection is not Secure');
    // The listener for this event has already shown the alert and ended the attempt.
    return;
  }
  if (message.includes('CONNECTION_FAILED')) {
    showAlert('NO INTERNET CONNECTION');
    logToFile('', 'NETWORK_ERROR', ['NO INTERNET CONNECTION']);
  }
  endAttempt();
}

function tell(event: ValidationEvent, message: string): void {
  const detail: ValidationResult = { message, time: new Date() };
  document.dispatchEvent(new CustomEvent(event, { bubbles: true, cancelable: true, detail }));
}

Object.assign(globalThis, { errorCallback, successCallback });
