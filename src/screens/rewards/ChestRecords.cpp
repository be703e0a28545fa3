#include "screens/rewards/ChestRecords.h"

namespace quelt {

using zub::Field;

namespace {

const zub::Member infoMembers[] = {
    Field<&ChestInfoModel::Id>("Id"),
    Field<&ChestInfoModel::Description>("Description"),
    Field<&ChestInfoModel::ChestsCount>("ChestsCount"),
    Field<&ChestInfoModel::ChestsRarity>("ChestsRarity"),
};
const zub::Member pageMembers[] = {Field<&PageModel::Chests>("Chests"),
                                   Field<&PageModel::Transit>("Transit")};
const zub::Member redeemedMembers[] = {Field<&RedeemedChestResponce::Id>("Id")};

} // namespace

const zub::MemberTable ChestInfoModel::Members{"ChestInfoModel", nullptr, infoMembers};
const zub::MemberTable PageModel::Members{"PageModel", nullptr, pageMembers};
const zub::MemberTable RedeemedChestResponce::Members{"RedeemedChestResponce", nullptr, redeemedMembers};

} // namespace quelt
