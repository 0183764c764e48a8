interface Charge {
  percentage: string;
  value: number;
}

/** Above each of these order values the rate is one per cent higher. */
const steps = [4000, 6000, 8000];

function percentOf(orderValue: number): number {
  const hasOwnRate = orderValue > 1000 && orderValue < 10_000;
  return hasOwnRate ? 1 + steps.filter((step) => orderValue > step).length : 5;
}

/** Returns the marketplace's charge for an order of this value. */
export function getCharge(orderValue: number): Charge {
  const percent = percentOf(orderValue);
  return { percentage: `${percent}%`, value: (orderValue * percent) / 100 };
}
