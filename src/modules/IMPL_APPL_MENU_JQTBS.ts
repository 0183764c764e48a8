import '#phone/heads/menu/menu';
