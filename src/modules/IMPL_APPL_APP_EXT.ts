import '#desktop/heads/app/app';
