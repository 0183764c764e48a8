import { VGH } from '#core/registries/globalHandlers';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty, isObject } from '#core/values/kinds';
import type { FilterChoice } from '#kit/lists/filters/filterObject';
import type { ListFilters } from '#kit/lists/filters/filterState';

interface FormRequest {
  choice: FilterChoice;
  /** The heading of the column. */
  heading: string;
  state: ListFilters;
  viewId?: string;
}

/** Returns a template file with its data. The file is empty for columns that have no form. */
type FormTemplate = (request: FormRequest) => { file: string; data: object };

const labels = {
  GreaterThan: 'LBL_DT_GT',
  equals: 'LBL_NUM_EQUALS',
  btnSearch: 'LBL_SEARCH',
  btnCancel: 'LBL_CANCEL',
  placeHolderEquals: 'LBL_STR_CONST_EQUALS',
  lblGreaterThan: 'LBL_NUM_CONST_GREATER_THAN',
  lblLessThan: 'LBL_NUM_CONST_LESS_THAN',
};

const pagingLabels = { ...labels, Contains: 'LBL_CONTAINS', LessThan: 'LBL_NUM_LT' };

const classicLabels = {
  ...labels,
  contains: 'LBL_CONTAINS',
  strEquals: 'LBL_NUM_EQUALS',
  LessThan: 'LBL_DT_LT',
};

/** The template also marks the chosen search type by its label, so that must not be empty. */
const textsOf = (keys: Record<string, string>): Record<string, string> =>
  Object.fromEntries(Object.entries(keys).map(([name, key]) => [name, frameworkText(key, key)]));

const variants: Record<string, string> = {
  'listAmountForm.vqtpl': 'listFilters_amount',
  'listStringForm.vqtpl': 'listFilters_string',
  'listDateForm.vqtpl': 'listFilters_date',
};

/** Paging lists have a single template for all forms. */
const paging: FormTemplate = ({ choice, heading, state }) => {
  const xType = variants[state.getTmplObject(choice.xType)] ?? '';
  const chosen = state.getTemplateParams(choice.searchType);
  return {
    file: 'listFilters.vqtpl',
    data: { ...chosen, ...textsOf(pagingLabels), field_Name: heading, xType },
  };
};

/** Some screens offer a choice among the values of a column. */
function valuesOf(viewId: string | undefined, columnId: string): unknown {
  const columns = VGH.executeHandler(`FILTER_${viewId}`);
  return isObject(columns) && Object.hasOwn(columns, columnId) ? columns[columnId] : undefined;
}

const classic: FormTemplate = ({ choice, heading, state, viewId }) => {
  const { xType, searchType, column } = choice;
  const file = state.getTmplObject(xType);
  const texts = textsOf(classicLabels);
  const enumList = valuesOf(viewId, column);
  return {
    file,
    data: {
      ...state.getTemplateParams(searchType),
      ...texts,
      field_Name: heading,
      searchTypeLbl: texts[searchType],
      ...(!isEmpty(enumList) && { enumList }),
    },
  };
};

/** The two families of lists have different forms. */
export const formTemplates = { paging, classic };
