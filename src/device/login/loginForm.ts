export const loginForm = () => document.forms.namedItem('loginForm') as HTMLFormElement;

export const field = (name: string) => loginForm().elements.namedItem(name) as HTMLInputElement;

/** All fields of the form in their order, with the given values in place of what the page shows. */
export function formFields(values: Record<string, string>): URLSearchParams {
  const inputs = loginForm().querySelectorAll('input');
  const pairs = Array.from(inputs, ({ name, value }) => [name, values[name] ?? value]);
  return new URLSearchParams(pairs);
}

/** Allows one attempt at a time, because a second one would encrypt the encrypted password. */
export function beginAttempt(): void {
  loginButton().disabled = true;
}

/** The user types the password anew. */
export function endAttempt(): void {
  field('password').value = '';
  loginButton().disabled = false;
}

const loginButton = () => loginForm().querySelector('[type=submit]') as HTMLButtonElement;
