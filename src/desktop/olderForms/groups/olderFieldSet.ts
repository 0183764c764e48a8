import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { FieldSet } from '../../toolkit/forms/fieldSet';

/** Groups fields of an older form, and prints them as a section of their own. */
export class OlderFieldSet extends FieldSet {
  protected override derive(settings: { id?: string }): object {
    return { ...super.derive(settings), name: settings.id };
  }

  override getPrintData(): unknown {
    return { sectiontitle: this.title ?? '', fields: super.getPrintData() };
  }
}

registerType('quorvel-fieldset', OlderFieldSet);
publish('vq.formelement.FieldSet', OlderFieldSet);
