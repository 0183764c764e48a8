import '#desktop/heads/card/card';
