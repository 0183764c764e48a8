import '#touch/forms/fieldTable';
