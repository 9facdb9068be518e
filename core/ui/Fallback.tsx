/*
 * Draws the centred message for a load that is waiting, has failed or brought nothing.
 * FallbackResponse settles on one of these states, then takes picture, heading and text from it,
 * and adds a retry button if it was given a handler and is not pending. The smaller parts can also
 * be put together by hand.
 */
import { useEffect, type ReactNode } from 'react';
import { ActivityIndicator, View, type ViewProps } from 'react-native';

import { sceneChanged } from '~/core/device/secondTap';
import { setErrorNotified } from '~/core/errors/errorWording';
import { getUserAccessibleErrorMessage, getUserAccessibleErrorName } from '~/core/errors/userAccessible';

import { Button, type ButtonProps } from './Button';
import { cn } from './cn';
import { DefaultLightColors } from './colors';
import { EmptyPicture, ErrorPicture } from './FallbackPictures';
import { styledText, styledView } from './styled';

/** The space in which a waiting, empty or failed state stands centred. */
export const Fallback = styledView('grow items-center justify-center gap-4 p-6');

export const FallbackHeader = styledView('max-w-96 items-center gap-2');

export const FallbackTitle = styledText('text-center font-medium');

export const FallbackDescription = styledText('text-center text-sm leading-relaxed text-muted-foreground');

export const FallbackContent = styledView('w-full max-w-96 items-center');

/**
 * The wrapped handler comes after the spread props, so `sceneChanged` runs on every press, and
 * before the caller's handler.
 */
export function FallbackRetryButton({ children = '重试', textClassName, onPress, ...props }: ButtonProps) {
  const press: typeof onPress = event => {
    // What loads comes under the finger that has pressed it.
    sceneChanged();
    onPress?.(event);
  };
  return (
    <Button variant="ghost" size="sm" textClassName={cn('text-primary', textClassName)} {...props} onPress={press}>
      {children}
    </Button>
  );
}

export const FallbackActivityIndicator = () => <ActivityIndicator size={28} color={DefaultLightColors.brand} />;

export interface FallbackResponseProps extends ViewProps {
  error?: unknown;
  isPending?: boolean;
  /** Of the empty state. */
  title?: string;
  description?: string;
  /**
   * Called without the press event, so a function with optional parameters can be given as it is.
   */
  onRetry?: () => void;
  /**
   * Left out, it follows from the others: `isPending` first, then a truthy `error`, else empty. A
   * retry that still carries its old error thus shows the spinner. Give 'error' outright where the
   * failure itself may be falsy, such as a thrown `undefined`.
   */
  variant?: 'pending' | 'error' | 'empty';
  /** In place of the state's own picture. */
  icon?: ReactNode;
}

/** Shows how a load stands: a spinner, the error, or that there is nothing. */
export function FallbackResponse({
  error,
  isPending,
  title,
  description,
  onRetry,
  variant = isPending ? 'pending' : error ? 'error' : 'empty',
  icon,
  className,
  children,
  ...props
}: FallbackResponseProps) {
  const failed = variant === 'error';
  // Whoever reads it here needs no toast.
  useEffect(() => {
    if (failed) setErrorNotified(error);
  }, [failed, error]);
  // A failure is worded from the error alone, so `title` and `description` are ignored then.
  const heading = failed ? (getUserAccessibleErrorName(error) ?? '发生了意外') : title;
  const text = failed ? getUserAccessibleErrorMessage(error) : description;
  const state =
    variant === 'pending' ? (
      <FallbackActivityIndicator />
    ) : (
      <>
        <FallbackHeader>
          {icon ?? (failed ? <ErrorPicture /> : <EmptyPicture />)}
          {heading && <FallbackTitle>{heading}</FallbackTitle>}
          {text && <FallbackDescription>{text}</FallbackDescription>}
        </FallbackHeader>
        {onRetry && (
          <FallbackContent>
            <FallbackRetryButton onPress={() => onRetry()} />
          </FallbackContent>
        )}
      </>
    );
  // `contents` gives this View no box of its own, so header and button are laid out by the parent,
  // whose gap separates them. Children replace the drawn state, but a failure is still marked as
  // notified.
  return (
    <View className={cn('contents', className)} {...props}>
      {children ?? state}
    </View>
  );
}

export {
  Fallback as Root,
  FallbackHeader as Header,
  FallbackTitle as Title,
  FallbackDescription as Description,
  FallbackContent as Content,
  FallbackRetryButton as RetryButton,
  FallbackActivityIndicator as ActivityIndicator,
  FallbackResponse as Response,
};
