import '#desktop/searchBar/searchBar';
