import { $ } from '#kit/document/jquery';

/** Only the first binding's page imports this file, but a module for all bindings does too. */
export const mark = (name: string) => $(document.body).attr(`data-${name}`, 'has run');
