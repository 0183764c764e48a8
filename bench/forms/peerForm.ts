/*
 * Describes the fields as a JSON schema and shows it as a React form. The form's change handler
 * hands over the latest data, from which valueAt reads.
 */
import Form from '@rjsf/core';
import validator from '@rjsf/validator-ajv8';
import { createElement } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { type Contender, choices } from './fields';

const schemasByKind = {
  text: { type: 'string' },
  number: { type: 'integer' },
  flag: { type: 'boolean' },
  choice: { type: 'string', enum: choices },
  date: { type: 'string', format: 'date' },
};

/** The peer runs with its defaults: it keeps its own data, and checks them only on submitting. */
export const peerForm: Contender = (elem, fields) => {
  const properties = Object.fromEntries(
    fields.map(({ id, label, kind }) => [id, { title: label, ...schemasByKind[kind] }]),
  );
  const schema = { type: 'object', properties };
  const root = createRoot(elem.appendChild(document.createElement('div')));
  // Stays empty until the first change, so valueAt returns undefined before it.
  let data: Record<string, unknown> = {};
  const onChange = ({ formData }: { formData: typeof data }) => {
    data = formData;
  };
  return {
    // React may put off rendering, but flushSync completes it before open returns, so it falls
    // within the measured time.
    open: () => flushSync(() => root.render(createElement(Form, { schema, validator, onChange }))),
    valueAt: (id) => data[id],
    close: () => root.unmount(),
  };
};
