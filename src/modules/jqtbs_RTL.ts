import '../phone/heads/rightToLeft';
