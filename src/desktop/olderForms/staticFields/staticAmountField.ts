import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { OlderAmountField } from '../amount/olderAmountField';
import { shownOnly } from './shownOnly';

/** Shows an amount of money. */
export class StaticAmountField extends shownOnly(OlderAmountField) {
  /** Returns no messages, since the user can't change the value. */
  override getErrors(): string[] {
    return [];
  }
}

registerType('quorvel-staticamountfield', StaticAmountField);
publish('vq.formelement.StaticAmountField', StaticAmountField);
