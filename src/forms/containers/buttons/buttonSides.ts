import type { ContainerButton, FormContainerConfig } from '../../contract/container';

/**
 * Positive buttons are on the right and negative ones on the left, unless they define their
 * position. Positive ones come first.
 */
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
