import { registerFieldClasses } from '#kit/fields/fieldTable';

registerFieldClasses();
