import { Redirect, Stack } from 'expo-router';
import { useAppSelector } from '~/core/store/hooks';
import { AgreementSelector, AgreementSignedStatus } from './slice';

export function AgreementLayout() {
  const status = useAppSelector(AgreementSelector.signedStatus);
  return status === AgreementSignedStatus.signed ? <Redirect href="/" /> : <Stack />;
}
