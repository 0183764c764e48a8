import '#desktop/heads/excard/excard';
