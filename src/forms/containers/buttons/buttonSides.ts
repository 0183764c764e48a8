import type { ContainerButton, FormContainerConfig } from '../../contract/container';

/** Positive buttons stand right and negative ones left, unless they say otherwise. Positive ones come first. */
export function buttonSides(
  actionBtns?: Partial<FormContainerConfig['actionBtns']> | null,
): Record<'left' | 'right', ContainerButton[]> {
  const [positive = [], , negative = []] = actionBtns ?? [];
  const left = [
    ...positive.filter(({ btnPosition }) => btnPosition === 'LEFT'),
    ...negative.filter(({ btnPosition }) => btnPosition !== 'RIGHT'),
  ];
  return { left, right: [...positive, ...negative].filter((one) => !left.includes(one)) };
}
