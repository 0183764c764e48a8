export const loginForm = () => document.forms.namedItem('loginForm') as HTMLFormElement;

export const field = (name: string) => loginForm().elements.namedItem(name) as HTMLInputElement;

/** Returns all fields of the form in their order. The given values replace those on the page. */
export function formFields(values: Record<string, string>): URLSearchParams {
  const inputs = loginForm().querySelectorAll('input');
  const pairs = Array.from(inputs, ({ name, value }) => [name, values[name] ?? value]);
  return new URLSearchParams(pairs);
}

/**
 * Only one attempt is allowed at a time, because a second one would encrypt the encrypted password.
 */
export function beginAttempt(): void {
  loginButton().disabled = true;
}

/** The user has to type the password again. */
export function endAttempt(): void {
  field('password').value = '';
  loginButton().disabled = false;
}

const loginButton = () => loginForm().querySelector('[type=submit]') as HTMLButtonElement;
