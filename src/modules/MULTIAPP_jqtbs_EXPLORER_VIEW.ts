import '#phone/layouts/columns/explorer';
