import jsep, { type CoreExpression, type Expression } from 'jsep';
import { decodeIfText } from '#core/values/texts';
import { calculations, comparisons } from './operators';

type Members = Record<string, unknown>;

const signs = new Map<string, (value: unknown) => unknown>([
  ['!', (value) => !value],
  ['-', (value) => -Number(value)],
  ['+', Number],
]);

function field(context: Members, name: string): unknown {
  if (Object.hasOwn(context, name)) return context[name];
  throw new ReferenceError(`There is no field ${name}.`);
}

function solve(expression: Expression, context: Members): unknown {
  const node = expression as CoreExpression;
  const read = (part: Expression) => solve(part, context);
  switch (node.type) {
    case 'Literal':
      return node.value;
    case 'ThisExpression':
      return context;
    case 'Identifier':
      return field(context, node.name);
    case 'MemberExpression': {
      const name = node.computed ? read(node.property) : node.property.name;
      return field(Object(read(node.object)), String(name));
    }
    case 'UnaryExpression': {
      const sign = signs.get(node.operator);
      if (sign) return sign(read(node.argument));
      break;
    }
    case 'BinaryExpression': {
      const { operator } = node;
      const left = read(node.left);
      // If the left side decides, the right side is skipped, since it may be impossible to evaluate.
      if (operator === '&&') return left && read(node.right);
      if (operator === '||') return left || read(node.right);
      const sides = [left, read(node.right)] as [number, number];
      const compare = comparisons.get(operator);
      if (compare) return compare(...(sides.map(decodeIfText) as typeof sides));
      const calculate = calculations.get(operator);
      if (calculate) return calculate(...sides);
    }
  }
  throw new SyntaxError(`Templates cannot use this: ${node.type}`);
}

/**
 * Returns the value of an expression over the fields of a record. The expression can't call functions, or read
 * anything but the record.
 */
export const evaluate = (expression: string, record: unknown): unknown =>
  solve(jsep(expression), Object(record));
