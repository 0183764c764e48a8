import '#desktop/heads/menu/menu';
