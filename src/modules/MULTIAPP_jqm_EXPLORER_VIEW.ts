import '#touch/widgets/multiApp/containerWidget';
