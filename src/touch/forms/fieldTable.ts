import { registerFieldClasses } from '#kit/fields/fieldTable';
import './binding';

registerFieldClasses();
