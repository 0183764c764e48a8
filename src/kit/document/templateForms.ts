import { type RadioOwner, separateRadios } from './radioForms';

/** Enter in a field submits its form, as does a button. Without an address that reloads the page. */
export function stayOnPage(event: { target: EventTarget | null; preventDefault(): void }): void {
  const address = (event.target as Element).getAttribute('action') ?? '';
  if (['', '#'].includes(address)) event.preventDefault();
}

/** Lets what a template has drawn stand on one page with other forms. */
export function settleForms(view: RadioOwner, drawn: ParentNode): void {
  separateRadios(view, drawn);
  for (const form of drawn.querySelectorAll('form')) form.addEventListener('submit', stayOnPage);
}
