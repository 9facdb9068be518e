import { clsx, type ClassValue } from 'clsx';
import { twMerge } from 'tailwind-merge';

/** Joins class texts; of two that set the same thing the later wins. */
export const cn = (...classes: ClassValue[]) => twMerge(clsx(classes));
