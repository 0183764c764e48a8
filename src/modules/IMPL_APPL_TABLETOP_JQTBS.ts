import '#phone/heads/tabletop/tabletop';
