import { StaticField } from './staticField';
import './staticTextArea.css';

/** Shows a text of several lines as it was written. */
export class StaticTextArea extends StaticField {
  protected override build(): void {
    this.createStaticTextArea();
  }

  createStaticTextArea(): void {
    const block = this.createControl('div', { class: 'statictextarea' });
    this.wrapper.classList.add('statictextarea');
    this.wrapper.append(this.createLabel(), block);
  }
}
