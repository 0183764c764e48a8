import '#desktop/controls/searchBar/searchBar';
