import { useState } from 'react';
import { ScrollView, View } from 'react-native';

import {
  BottomSheet,
  BottomSheetClose,
  BottomSheetContent,
  BottomSheetControler,
  BottomSheetFlatList,
  BottomSheetFooter,
  BottomSheetHeader,
  BottomSheetTitle,
  BottomSheetTrigger,
  BottomSheetView,
} from '~/core/ui/BottomSheet';
import { Button } from '~/core/ui/Button';
import {
  Dialog,
  DialogBinaryConfirmFooter,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '~/core/ui/Dialog';
import { Input } from '~/core/ui/Input';
import { Text } from '~/core/ui/Text';

const rows = Array.from({ length: 60 }, (_, at) => `${at + 1} 号配电房`);

export default function Layers() {
  const [name, setName] = useState('中间插字');
  const [saving, setSaving] = useState(false);
  const [asked, setAsked] = useState(false);
  const [picked, setPicked] = useState('');
  return (
    <ScrollView className="bg-background" contentContainerClassName="gap-3 p-4">
      <Dialog>
        <DialogTrigger asChild>
          <Button variant="outline">对话框</Button>
        </DialogTrigger>
        <DialogContent>
          <DialogHeader>
            <DialogTitle>修改名称</DialogTitle>
            <DialogDescription>名称会显示在首页和报表中。</DialogDescription>
          </DialogHeader>
          <Input value={name} onChangeText={setName} aria-label="名称" />
          <SheetOfRooms picked={picked} onPick={setPicked} />
          <DialogFooter>
            <DialogClose asChild>
              <Button>知道了</Button>
            </DialogClose>
          </DialogFooter>
        </DialogContent>
      </Dialog>

      <Button variant="outline" onPress={() => setAsked(true)}>
        删除工单
      </Button>
      <Dialog open={asked} onOpenChange={setAsked}>
        <DialogContent>
          <DialogHeader>
            <DialogTitle>确认删除？</DialogTitle>
            <DialogDescription>删除后不能恢复。</DialogDescription>
          </DialogHeader>
          <DialogBinaryConfirmFooter
            variant="destructive"
            pending={saving}
            positiveText={saving ? '删除中...' : '删除'}
            onNegativePress={() => setAsked(false)}
            onPositivePress={() => {
              setSaving(true);
              setTimeout(() => [setSaving(false), setAsked(false)], 1200);
            }}
          />
        </DialogContent>
      </Dialog>

      <SheetOfRooms picked={picked} onPick={setPicked} />

      <BottomSheet>
        <BottomSheetTrigger asChild>
          <Button variant="outline">内容多高就多高</Button>
        </BottomSheetTrigger>
        <BottomSheetContent handleKeyboard>
          <BottomSheetView>
            <BottomSheetHeader>
              <BottomSheetTitle>备注</BottomSheetTitle>
            </BottomSheetHeader>
            <View className="px-4">
              <Input placeholder="请输入" multiline numberOfLines={4} />
            </View>
            <BottomSheetControler>
              {({ close }) => (
                <BottomSheetFooter>
                  <Button className="flex-1" onPress={close}>
                    确定
                  </Button>
                </BottomSheetFooter>
              )}
            </BottomSheetControler>
          </BottomSheetView>
        </BottomSheetContent>
      </BottomSheet>

      <BottomSheet>
        <BottomSheetTrigger asChild>
          <Button variant="outline">内容比屏幕高</Button>
        </BottomSheetTrigger>
        <BottomSheetContent>
          <BottomSheetView>
            <BottomSheetHeader>
              <BottomSheetTitle>全部配电房</BottomSheetTitle>
            </BottomSheetHeader>
            {rows.map(row => (
              <Text key={row} className="p-4">
                {row}
              </Text>
            ))}
          </BottomSheetView>
        </BottomSheetContent>
      </BottomSheet>
    </ScrollView>
  );
}

const SheetOfRooms = ({ picked, onPick }: { picked: string; onPick: (room: string) => void }) => (
  <BottomSheet snapPoints="70%">
    <BottomSheetTrigger asChild>
      <Button variant="outline">{picked || '选择配电房'}</Button>
    </BottomSheetTrigger>
    <BottomSheetContent>
      <BottomSheetHeader>
        <BottomSheetTitle>配电房</BottomSheetTitle>
      </BottomSheetHeader>
      <BottomSheetFlatList
        data={rows}
        keyExtractor={(row: string) => row}
        renderItem={({ item }: { item: string }) => (
          <BottomSheetClose className="p-4 active:bg-accent" onPress={() => onPick(item)}>
            <Text>{item}</Text>
          </BottomSheetClose>
        )}
      />
    </BottomSheetContent>
  </BottomSheet>
);
