import { id } from '#core/values/ids';
import type { Field } from './field';

/**
 * Gives a field without an input of its own a hidden one, from which a form reads the value. The returned function
 * writes the value there.
 */
export function addHiddenInput(field: Field): () => void {
  const input = document.createElement('input');
  input.type = 'hidden';
  input.name = field.name || id();
  field.element.append(input);
  return () => {
    input.value = String(field.getValue() ?? '');
    // Nobody reads the value of a field without a name, so it isn't sent.
    input.disabled = !field.name || Boolean(field.disabled);
  };
}
