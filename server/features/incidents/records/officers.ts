/** The officers who handle incidents. New incidents go to the first. */
export const OFFICERS = [
  { id: 'dceo1', firstName: 'Dev', lastName: 'Kapoor' },
  { id: 'dceo2', firstName: 'Leela', lastName: 'Menon' },
] as const;

export const [firstOfficer, secondOfficer] = OFFICERS;

export interface Category {
  id: string;
  /** The path from the widest group to the narrowest, with the category's name in the middle. */
  path: string;
  officerId: string;
}

const category = (id: string, path: string, officer: { id: string } = firstOfficer): Category => ({
  id,
  path,
  officerId: officer.id,
});

/** If an incident moves to another category, that category's officer handles it. */
export const CATEGORIES = {
  chairs: category('7', 'Furniture->Chairs->Office'),
  desks: category('8', 'Furniture->Desks->Office', secondOfficer),
  cupboards: category('9', 'Furniture->Cupboards->Office'),
  lighting: category('10', 'Electrical->Lighting->Indoor'),
  appliances: category('11', 'Electrical->Appliances->Indoor'),
  computers: category('12', 'Machines->Computers->Office'),
  stationery: category('13', 'Supplies->Stationery->Office'),
  safety: category('14', 'Supplies->Safety->Office'),
  services: category('15', 'Services->Upkeep->Office'),
};

export const nameOfCategory = ({ path }: Pick<Category, 'path'>): string =>
  path.split('->')[1] ?? '';

export const findCategory = (id: unknown): Category | undefined =>
  Object.values(CATEGORIES).find((one) => one.id === String(id));

export function nameOfOfficer(officerId: string): string {
  const officer = OFFICERS.find(({ id }) => id === officerId);
  return officer ? `${officer.firstName} ${officer.lastName}` : '';
}
