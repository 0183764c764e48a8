import '#phone/heads/rightToLeft';
