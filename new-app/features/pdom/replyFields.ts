import { z } from 'zod';

import { readFigure } from '~/core/figure/readFigure';

export const PD_MANAGEMENT = 'energyplanmanagement-microservice-business/app/pdmanagement';

/** A number or its text. Null means that there is none, which plain coercion would turn into 0. */
export const Figure = z.unknown().transform(readFigure).pipe(z.number()).nullable();
