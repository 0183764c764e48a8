/*
 * Makes the rules for the table's columns available to templates as helpers.
 */
import { valueHelpers } from '#kit/templateHelpers/valueHelpers';
import { engine } from '#workspace/templates/engine';
import '../../templateHelpers/helpers';
import { anySlot, logTableColumns } from './rules/tableColumns';

engine.registerHelper(valueHelpers({ anySlot, logTableColumns }));
