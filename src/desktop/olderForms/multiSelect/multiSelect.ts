import { publish } from '#core/registries/publish';
import { MultiSelect as EntryList } from '../../controls/multiSelect/multiSelect';
import { registerType } from '../../toolkit/base/component';
import { olderField } from '../base/olderField';

/** Offers a list of entries, of which the user selects any number. */
export class MultiSelect extends olderField(EntryList, 'multiSelect') {}

registerType('quorvel-multiselect', MultiSelect);
publish('vq.formelement.MultiSelect', MultiSelect);
