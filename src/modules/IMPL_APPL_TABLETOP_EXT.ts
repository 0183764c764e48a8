import '#desktop/heads/tabletop/tabletop';
