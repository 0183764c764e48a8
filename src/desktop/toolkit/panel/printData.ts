import { isArray, isObject } from '#core/values/kinds';
import type { Component } from '../base/component';
import { Container } from '../base/container';
import { Hidden } from '../fields/hidden';

/** Fields and panels that can be printed have this method. */
interface Printed extends Component {
  getPrintData(): unknown;
}

/** A container without print data of its own, such as one for rows, only holds what has some. */
const printedItems = ({ items }: Container): Printed[] =>
  items.flatMap((item) => {
    if (item.hidden || item instanceof Hidden) return [];
    if ('getPrintData' in item) return [item as Printed];
    return item instanceof Container ? printedItems(item) : [];
  });

const isFilled = (data: unknown): boolean => !isObject(data) || Object.keys(data).length > 0;

const listOf = (data: unknown): unknown[] => (isArray(data) ? data : [data]);

/** Returns what a panel prints: the data of its items, one after the other. */
export const panelPrintData = (panel: Container): unknown[] =>
  printedItems(panel).flatMap((item) => {
    const data = item.getPrintData();
    return isArray(data) ? data.filter(isFilled) : [data];
  });

function sectionsOf(item: Printed): unknown[] {
  const data = item.getPrintData();
  switch (item.getXType()) {
    case 'panel':
      return listOf(data).filter((entry) => isObject(entry) && 'fields' in entry);
    case 'quorvel-fieldset':
      return [data];
    default:
      return [{ sectiontitle: '', fields: listOf(data) }];
  }
}

/** Returns what a form prints: sections under the title of the form or of its window. */
export const formPrintData = (form: Container & { title?: string }) => ({
  formtitle:
    form.title || (form.findOwner('quorvel-window') as { title?: string } | undefined)?.title || '',
  fieldsets: printedItems(form).flatMap(sectionsOf),
});
