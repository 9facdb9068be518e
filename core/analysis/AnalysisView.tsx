import type { ReactNode } from 'react';
import { ActivityIndicator, View, type StyleProp, type ViewStyle } from 'react-native';

import { primary } from '~/core/kit/colors';
import { Empty } from '~/core/kit/Empty';
import { Loading, PureHud } from '~/core/kit/Hud';
import { StyleSheet } from '~/core/kit/StyleSheet';
import type { Prerequisite } from '~/core/state/Prerequisite';

import type { Analysis } from './useAnalysis';

const FAILED = '加载失败';

interface CoverProps {
  analysis: Prerequisite;
  /** False where a HUD or the charts themselves show the wait. */
  spinner?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Dims its content under a spinner, or under "加载失败" with "重试": figures of former inputs never pass for those of the present ones. */
export const AnalysisCover = ({ analysis: { loading, failed, retry }, spinner = true, style, children }: CoverProps) => (
  <View style={style}>
    {children}
    {loading && spinner && (
      <View style={styles.waiting}>
        <ActivityIndicator color={primary} />
      </View>
    )}
    {failed && <Empty overlay text={FAILED} onRetry={retry} style={styles.failed} />}
  </View>
);

interface EmptyProps extends Omit<CoverProps, 'children'> {
  /** When nothing loads and nothing has failed. */
  emptyText?: string;
}

/** Stands where there is nothing to show: also as the empty view of a list. */
export const AnalysisEmpty = ({ analysis: { loading, failed, retry }, spinner = true, emptyText = '无数据', style }: EmptyProps) => (
  <Empty
    loading={loading && spinner}
    text={failed ? FAILED : loading ? undefined : emptyText}
    onRetry={failed ? retry : undefined}
    style={style}
  />
);

interface ViewProps<Result> extends EmptyProps {
  analysis: Analysis<Result>;
  children: (data: Result) => ReactNode;
}

/** The result, or in its place the wait, the failure or the empty text. */
export function AnalysisView<Result>({ children, ...props }: ViewProps<Result>) {
  const { data } = props.analysis;
  return data === undefined ? <AnalysisEmpty {...props} /> : <AnalysisCover {...props}>{children(data)}</AnalysisCover>;
}

/** Blocks its parent, the screen, while one of the analyses loads. */
export const AnalysisHud = ({ of }: { of: readonly Prerequisite[] }) => (
  <PureHud visible={of.some(analysis => analysis.loading)}>
    <Loading />
  </PureHud>
);

const styles = StyleSheet.create({
  waiting: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(255, 255, 255, 0.6)' },
  failed: { backgroundColor: 'rgba(255, 255, 255, 0.85)' },
});
