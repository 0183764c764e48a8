/** The part of the form that each of these toggles opens. */
export const reasonSections = {
  PRICE_SECT_TGL: 'PRICE_SECTION',
  SPECIFICATION_TGL: 'SPECIFICATION',
  WRONG_CATG: 'EXPECTED_CATEGORY',
};

const toggles = ['ISSUE', ...Object.keys(reasonSections)];

/** The fields that the section for prices shows, unless the reason only concerns the seller. */
const priceFields = ['SELLER_NAME', 'OFFERED_PRICE', 'PRICE_SOURCE', 'LINK_SOURCE'];

const rules = [
  {
    reasons: ['2034', '2035', '2039', '1992', '1991', '1998', '1988'],
    shown: ['PRICE_SECTION', 'SELLER_NAME'],
  },
  { reasons: ['1986'], shown: ['OTHER_REASON', ...priceFields] },
  { reasons: ['2038', '1989'], shown: ['PRICE_SECT_TGL', 'PRICE_SECTION', ...priceFields] },
  { reasons: ['1993'], shown: [...toggles, ...priceFields] },
  { reasons: ['1987'], shown: ['ISSUE', 'SPECIFICATION_TGL', 'WRONG_CATG', ...priceFields] },
];

const ruled = [...toggles, ...Object.values(reasonSections), 'OTHER_REASON', ...priceFields];

/** Returns which parts of the form a reason shows, and the first state of its toggles. */
export function viewFor(reason: unknown) {
  const { shown } = rules.find(({ reasons }) => reasons.includes(String(reason))) ?? {
    shown: priceFields,
  };
  const isAboutPrice = shown.includes('PRICE_SECT_TGL') && shown.includes('PRICE_SECTION');
  return {
    shown,
    hidden: ruled.filter((id) => !shown.includes(id)),
    toggles: toggles.map((id) => ({ id, isOn: isAboutPrice && id === 'PRICE_SECT_TGL' })),
  };
}
