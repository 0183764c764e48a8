import { Lifetime } from '#core/components/lifetime';
import type { FormContainer } from '../contract/container';
import type { FormManager } from '../manager/formManager';
import { setFmId } from './tools/helpRegistry';

/**
 * The framework's record of a container, which is separate because a container loses its own
 * members when it ends.
 */
export interface OpenContainer {
  container: FormContainer;
  containerId: string;
  /** Inside the transaction header form, this is the header's manager. */
  form: FormManager;
  /** The form that the caller has asked for, even inside the transaction header form. */
  formId?: string;
  title: string;
  exitAction?: string | null;
  /** Ends when the container is closed in any way. */
  lifetime: Lifetime;
}

/** The open containers, from the oldest to the newest. */
export const formContList: FormContainer[] = [];

const states = new Map<FormContainer | undefined, OpenContainer>();
let active: FormContainer | undefined;

/**
 * All containers that have been open, by themselves and by their forms. One that has ended has lost the members by which
 * it could be known.
 */
const known = new WeakMap<object, FormContainer>();

/** The configuration of a button's handler has these, and the button itself has the second. */
interface Caller {
  btnRef?: { formContainerObj?: FormContainer } | null;
  formContainerObj?: FormContainer;
  formObj?: FormManager;
}

/** Returns undefined for a container that has closed or is closing. */
export function stateOf(container?: FormContainer): OpenContainer | undefined {
  const state = states.get(container);
  return state?.lifetime.hasEnded ? undefined : state;
}

export const stateOfForm = (form?: FormManager) =>
  [...states.values()].findLast((state) => state.form === form);

export const getActiveFormContainer = () => active;

export function setActiveFormContainer(container?: FormContainer): void {
  active = container;
  setFmId(stateOf(container)?.formId ?? '');
}

/**
 * Returns the container that a caller passes or names by its form or a button, even if it has closed. Two may be open
 * side by side, so only a caller that names none means the active one.
 */
export function containerOf(caller?: object | null): FormContainer | undefined {
  const own = caller && known.get(caller);
  if (own) return own;
  const { btnRef, formContainerObj = btnRef?.formContainerObj, formObj }: Caller = caller ?? {};
  if (formContainerObj) return formContainerObj;
  return formObj ? known.get(formObj) : active;
}

function forget(container: FormContainer): void {
  states.delete(container);
  const index = formContList.indexOf(container);
  if (index >= 0) formContList.splice(index, 1);
  if (active === container) setActiveFormContainer(formContList.at(-1));
}

/** Adds a container that a binding has just built. It becomes the newest and the active one. */
export function addContainer(
  given: Omit<OpenContainer, 'lifetime'>,
  askedForm: FormManager,
): OpenContainer {
  const { container, form } = given;
  const state = { ...given, lifetime: new Lifetime() };
  for (const name of [container, form, askedForm]) known.set(name, container);
  states.set(container, state);
  formContList.push(container);
  setActiveFormContainer(container);
  state.lifetime.own(() => forget(container));
  container.on('destroy', () => state.lifetime.end());
  return state;
}

/** Does nothing if the container has already closed, so a late call never closes another one. */
export function closeContainer(container?: FormContainer): void {
  const state = stateOf(container);
  state?.lifetime.end();
  state?.container.close();
}
