import '#touch/forms/container';
