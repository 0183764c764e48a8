interface Category {
  id: string;
  NAME: string;
  STOCK: number;
  VALUE: number;
  leaf: boolean;
  /** Undefined for a leaf, and for a category whose parts are loaded on demand. */
  children?: Category[];
}

const kind = (id: string, NAME: string, STOCK: number, price: number): Category => ({
  id,
  NAME,
  STOCK,
  VALUE: STOCK * price,
  leaf: true,
});

function category(id: string, NAME: string, children: Category[]): Category {
  const sumOf = (field: 'STOCK' | 'VALUE') =>
    children.reduce((sum, child) => sum + child[field], 0);
  return { id, NAME, STOCK: sumOf('STOCK'), VALUE: sumOf('VALUE'), leaf: false, children };
}

const office = category('OFFICE', 'Office', [
  category('FURNITURE', 'Furniture', [
    kind('DESKS', 'Desks', 24, 8900),
    kind('CHAIRS', 'Chairs', 96, 4900),
  ]),
  kind('LAMPS', 'Lamps', 140, 799),
]);

const stationery = category('STATIONERY', 'Stationery', [
  kind('PAPER', 'Paper', 1200, 230),
  kind('PENS', 'Pens', 5000, 12),
]);

const spareParts = category('SPARE_PARTS', 'Spare parts', [
  kind('CASTORS', 'Castors', 800, 45),
  kind('SHADES', 'Shades', 60, 180),
]);

const { children: partsOnDemand, ...closedParts } = spareParts;

/** Returns the children of a node that are loaded on demand, or else the whole tree. */
export const categories = ({ node }: { node?: string }): Category[] =>
  node === spareParts.id ? (partsOnDemand ?? []) : [office, stationery, closedParts];
